#include "game/social/signin/UiWindowDebugLoginer.h"

COMPONENT(UiWindowDebugLoginer, FIELD(_userIdTF), FIELD(_tokenTF), FIELD(_nameTF), HANDLER(SendSuccess),
          HANDLER(SendError), HANDLER(SendCancel))

void UiWindowDebugLoginer::Init(Handler completeHandler) {
    if (_completeHandler) return Log::Error("WindowDebugSocial.Init | Already inited");
    _completeHandler = std::move(completeHandler);
}

void UiWindowDebugLoginer::SendSuccess() {
    String userId = _userIdTF->Text().Trim();
    if (userId.IsNullOrEmpty()) return Log::Error("WindowDebugSocial.SendSuccess | UserId is empty");
    Answer(SignResult::Success,
           New<DebugLoginerApi::AuthData>({userId, _tokenTF->Text().Trim(), _nameTF->Text().Trim()}));
}

void UiWindowDebugLoginer::Answer(SignResult result, const Ref<DebugLoginerApi::AuthData>& account) {
    Close();
    _completeHandler(result, account);
}
