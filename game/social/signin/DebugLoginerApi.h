// Stands in for a sign-in service during development: a window takes any account that is typed, and the preferences
// remember it. A call that is refused only logs, and never calls back.
#pragma once

#include "base/Record.h"
#include "engine/core/Behaviour.h"

RECORD(DebugLoginer, AuthData, (NoKey, userId, String), (NoKey, token, Masked<String>), (NoKey, userName, String))

class UiWindowDebugLoginer;

class DebugLoginerApi : public Referable {
public:
    using AuthData = DebugLoginer::AuthData;
    enum class SignResult { None, Success, Error, Cancel };

    explicit DebugLoginerApi(const String& apiName) : _localDataKey("DebugLocalData_" + apiName) {}

    bool isInited() const { return _isInited; }
    bool isSignedIn() const { return !!_authData; }
    const Ref<AuthData>& authData() const { return _authData; }

    void Init(std::function<void()> completeHandler); // takes five seconds, as a real service might
    void SignIn(std::function<void(SignResult)> completeHandler);
    void SignOut() { Keep(nullptr); }

private:
    void Keep(const Ref<AuthData>& account);

    String _localDataKey;
    Ref<AuthData> _authData;
    Ref<UiWindowDebugLoginer> _windowInstance;
    bool _isInited = false;
};
