/*
 * Gives three sign-in services one common course of init, sign-in and sign-out, with the
 * differences left to four virtual calls. `Init` and `SignIn` raise `_isProcessing`, hand over to
 * the service, and come back through `Finish`, which lowers the flag, refreshes the account and
 * calls the handler. What the service reports in its callback does not decide success; the base
 * asks `ServiceAccount` afresh and keeps the answer in `_authData`, from which `isSignedIn`
 * follows. `SignIn` therefore needs a finished `Init` before it.
 */
#include "game/social/signin/SocialSdks.h"

#include "engine/platform/SignIn.h"
#include "game/kit/framework/MessageBoxScreen.h"
#include "game/services/texts/ILocalization.h"

COMPONENT(GooglePlaySocialSdk)
COMPONENT(FacebookSocialSdk)
COMPONENT(DebugLoginerSocialSdk)

// ---- what all share

void SocialSdkBase::Say(const String& suffix, LogKind kind) const { Log::Write(kind, Owner().Name() + suffix); }

void SocialSdkBase::Init(CompleteHandler completeHandler) {
    // A service that already runs is not started again, but its account is still looked up and the
    // handler still called.
    if (isInited()) return OnInitComplete(completeHandler);
    _isProcessing = true;
    StartService(Bound(this, [this, completeHandler] { OnInitComplete(completeHandler); }));
}

void SocialSdkBase::OnInitComplete(const CompleteHandler& completeHandler) {
    // The start's own result was dropped on the way here, so `isInited` alone tells whether it
    // worked. After a failure the flag is lowered as well, and `Init` can be called again.
    isInited() ? Say(" SDK Init Success") : Say(" SDK Init Error", LogKind::Error);
    Finish(completeHandler);
}

void SocialSdkBase::SignIn(CompleteHandler completeHandler) {
    Say(" SignIn...");
    if (!isInited()) {
        Say(" doesn't inited", LogKind::Error);
    } else if (isSignedIn()) {
        Say(" is already signed in");
    } else if (_isProcessing) {
        Say(" Can't sign in while is processing...", LogKind::Error);
    } else {
        _isProcessing = true;
        return SignInToService(std::move(completeHandler));
    }
    // Reached by the refused calls only. They must not go through `Finish`, which would lower the
    // flag of an operation that is still under way.
    Complete(completeHandler);
}

void SocialSdkBase::SignOut() {
    if (!isSignedIn()) return Say(" is already signed out");
    Say(" SignOut");
    SignOutOfService();
    // The service is asked again instead of being taken at its word: `_authData` is cleared only
    // if it no longer reports an account.
    CheckSignedInChanged();
}

void SocialSdkBase::Finish(const CompleteHandler& completeHandler) {
    _isProcessing = false;
    // Comes before the handler, since `SocialSigner` reads `isSignedIn` and `authData` inside it.
    CheckSignedInChanged();
    Complete(completeHandler);
}

void SocialSdkBase::CheckSignedInChanged() {
    Ref<SocialAuthData> account = ServiceAccount();
    // Compares presence only. With `_authData` empty and an account found, true differs from false
    // and the account is stored; with both present it returns here, and the object held so far
    // stays.
    if (!!account == isSignedIn()) return;
    _authData = account;
    Say(account ? " isSignedIn changed: True" : " isSignedIn changed: False");
}

// ---- the games service

bool GooglePlaySocialSdk::isInited() const { return engine::SignIn::Games().IsStarted(); }
void GooglePlaySocialSdk::SignOutOfService() { engine::SignIn::Games().SignOut(); }

void GooglePlaySocialSdk::StartService(CompleteHandler done) {
    engine::SignIn::Games().Start([done](const engine::SignInResult&) { done(); });
}

Ref<SocialAuthData> GooglePlaySocialSdk::ServiceAccount() const {
    const engine::SignInService& service = engine::SignIn::Games();
    if (!service.IsSignedIn()) return nullptr;
    return New<SocialAuthData>({.socialId = service.Account().Id, .socialName = service.Account().Name});
}

void GooglePlaySocialSdk::SignInToService(CompleteHandler completeHandler) {
    engine::SignIn::Games().SignIn(Bound(this, [this, completeHandler](const engine::SignInResult& result) {
        if (ServiceAccount()) {
            Say(" SignIn Success");
            return Finish(completeHandler);
        }
        Say(" SignIn Error: " + result.Error);
        auto texts = ContainerHolder::Get().Resolve<ILocalization>();
        // `Finish` waits for the button, so `_isProcessing` stays true while the box is open and
        // another `SignIn` is refused.
        Keldrath::MessageBoxScreen::Show(
            {.Caption = texts->Get("googleplay_login_result"),
             .Description = texts->Format("googleplay_login_result_desc", {result.Error}),
             .ButtonALabel = texts->Get("OK"),
             .ButtonAAction = Bound(this, [this, completeHandler] { Finish(completeHandler); })});
    }));
}

// ---- the social network

bool FacebookSocialSdk::isInited() const { return engine::SignIn::Social().IsStarted(); }
void FacebookSocialSdk::SignOutOfService() { engine::SignIn::Social().SignOut(); }

void FacebookSocialSdk::StartService(CompleteHandler done) {
    engine::SignIn::Social().Start([done](const engine::SignInResult&) { done(); });
}

void FacebookSocialSdk::OnPaused(bool paused) {
    // Back in the foreground, a service that has not started gets another try. Nobody waits for
    // it, hence the empty handler.
    if (!paused && !isInited()) Init({});
}

Ref<SocialAuthData> FacebookSocialSdk::ServiceAccount() const {
    const engine::SignInService& service = engine::SignIn::Social();
    if (!service.IsSignedIn()) return nullptr;
    return New<SocialAuthData>({.socialId = service.Account().Id, .socialToken = service.Account().Token});
}

void FacebookSocialSdk::SignInToService(CompleteHandler completeHandler) {
    engine::SignIn::Social().SignIn(Bound(this, [this, completeHandler](const engine::SignInResult& result) {
        // Cancelling changes only the log line. Success, cancel and error all end in `Finish` at
        // once, with no box for the player.
        Say(ServiceAccount()   ? String(" SignIn Success")
            : result.Cancelled ? String(" SignIn Canceled by player")
                               : " SignIn Error: " + result.Error);
        Finish(completeHandler);
    }));
}

// ---- the stand-in

void DebugLoginerSocialSdk::StartService(CompleteHandler done) {
    // Made at the first start and kept for later ones, so before `Init` it is null and `isInited`
    // and `ServiceAccount` check for that.
    if (!SocialApi) SocialApi = New<DebugLoginerApi>(Owner().Name());
    SocialApi->Init(std::move(done));
}

Ref<SocialAuthData> DebugLoginerSocialSdk::ServiceAccount() const {
    if (!SocialApi || !SocialApi->isSignedIn()) return nullptr;
    return New<SocialAuthData>(
        {.socialId = SocialApi->authData()->userId, .socialToken = SocialApi->authData()->token});
}

void DebugLoginerSocialSdk::SignInToService(CompleteHandler completeHandler) {
    // Needs no null check: the base gets here only when `isInited` holds, which includes that
    // `SocialApi` exists.
    SocialApi->SignIn(Bound(this, [this, completeHandler](DebugLoginerApi::SignResult result) {
        Say(SocialApi->isSignedIn()                         ? " SignIn Success"
            : result == DebugLoginerApi::SignResult::Cancel ? " SignIn Canceled by player"
                                                            : " SignIn Error");
        Finish(completeHandler);
    }));
}
