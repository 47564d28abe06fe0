/*
 * Plays a sign-in service with a timer, a window and an entry in the preferences. Init waits and
 * then loads the remembered account; SignIn, refused before that, takes one from the window. Both
 * store it through Keep, which changes memory and preferences together, with null for signed out.
 */
#include "game/social/signin/DebugLoginerApi.h"

#include "base/Json.h"
#include "engine/platform/Preferences.h"
#include "engine/templates/Templates.h"
#include "game/core/Timer.h"
#include "game/social/signin/UiWindowDebugLoginer.h"

void DebugLoginerApi::Init(std::function<void()> completeHandler) {
    if (_isInited) return;
    New<Utk::Timer>(5.f, "Default")->OnComplete(Bound(this, [this, completeHandler] {
        _isInited = true;
        // Without an entry the text "null" is read, which gives no account.
        Keep(Json::Read<Ref<AuthData>>(engine::Preferences::Text(_localDataKey, "null")));
        if (completeHandler) completeHandler();
    }));
}

void DebugLoginerApi::SignIn(std::function<void(SignResult)> completeHandler) {
    if (!_isInited) return Log::Error("DebugSocialApi.SignIn | Not initialized");
    if (isSignedIn()) return Log::Error("DebugSocialApi.SignIn | Already signedIn");
    if (_windowInstance) _windowInstance->Close();
    _windowInstance = engine::Templates::Load("UiWindowDebugLoginer")->Copy()->Find<UiWindowDebugLoginer>();
    _windowInstance->Init(Bound(this, [this, completeHandler](SignResult result, const Ref<AuthData>& account) {
        // Stored before the handler runs, so that it finds isSignedIn and authData up to date.
        Keep(account);
        if (completeHandler) completeHandler(result);
    }));
}

void DebugLoginerApi::Keep(const Ref<AuthData>& account) {
    _authData = account;
    if (account)
        engine::Preferences::SetText(_localDataKey, Json::Write(*account));
    else
        engine::Preferences::Delete(_localDataKey);
}
