// The window of DebugLoginerApi, in which a developer types an account, or lets the sign-in fail.
#pragma once

#include "engine/ui/widgets/InputField.h"
#include "game/social/signin/DebugLoginerApi.h"

class UiWindowDebugLoginer : public engine::Behaviour {
public:
    using SignResult = DebugLoginerApi::SignResult;
    using Handler = std::function<void(SignResult, const Ref<DebugLoginerApi::AuthData>&)>;

    void Init(Handler completeHandler);
    void SendSuccess();
    void SendError() { Answer(SignResult::Error, nullptr); }
    void SendCancel() { Answer(SignResult::Cancel, nullptr); }
    void Close() { Owner().Destroy(); }

private:
    void Answer(SignResult result, const Ref<DebugLoginerApi::AuthData>& account);

    Ref<engine::InputField> _userIdTF, _tokenTF, _nameTF;
    Handler _completeHandler;
};
