// The sign-in services behind ISocialSdk: the platform's games service, the social network, and the developers'
// stand-in. Each is a component whose object's name begins its log lines.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/social/signin/DebugLoginerApi.h"
#include "game/social/signin/ISocialSdk.h"

class SocialSdkBase : public engine::Behaviour, public ISocialSdk {
public:
    bool isProcessing() const override { return _isProcessing; }
    bool isSignedIn() const override { return !!_authData; }
    Ref<SocialAuthData> authData() const override { return _authData; }

    void Init(CompleteHandler completeHandler) override;
    void SignIn(CompleteHandler completeHandler) override;
    void SignOut() override;

protected:
    // The service itself. A sign-in ends with `Finish`.
    virtual void StartService(CompleteHandler done) = 0;
    virtual void SignInToService(CompleteHandler completeHandler) = 0;
    virtual void SignOutOfService() = 0;
    virtual Ref<SocialAuthData> ServiceAccount() const = 0; // none while signed out

    void Finish(const CompleteHandler& completeHandler);
    void Say(const String& suffix, LogKind kind = LogKind::Info) const;

private:
    void OnInitComplete(const CompleteHandler& completeHandler);
    void CheckSignedInChanged();

    Ref<SocialAuthData> _authData;
    bool _isProcessing = false;
};

// Its account has a name and no token. A failure is shown to the player, and is over when he has read it.
class GooglePlaySocialSdk : public SocialSdkBase {
public:
    bool isInited() const override;
    String socialName() const override { return "GooglePlaySDK"; }

private:
    void StartService(CompleteHandler done) override;
    void SignInToService(CompleteHandler completeHandler) override;
    void SignOutOfService() override;
    Ref<SocialAuthData> ServiceAccount() const override;
};

// Its account has a token and no name.
class FacebookSocialSdk : public SocialSdkBase {
public:
    bool isInited() const override;
    String socialName() const override { return "FacebookSDK"; }

private:
    void OnPaused(bool paused) override;
    void StartService(CompleteHandler done) override;
    void SignInToService(CompleteHandler completeHandler) override;
    void SignOutOfService() override;
    Ref<SocialAuthData> ServiceAccount() const override;
};

class DebugLoginerSocialSdk : public SocialSdkBase {
public:
    bool isInited() const override { return SocialApi && SocialApi->isInited(); }
    String socialName() const override { return "DebugLoginerSDK"; }

private:
    void StartService(CompleteHandler done) override;
    void SignInToService(CompleteHandler completeHandler) override;
    void SignOutOfService() override { SocialApi->SignOut(); }
    Ref<SocialAuthData> ServiceAccount() const override;

    Ref<DebugLoginerApi> SocialApi;
};
