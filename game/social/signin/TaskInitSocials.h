// The start-up's step that initialises the signers, and signs in to the platform's games service unless the player has
// signed out of it or it failed the last time. The start-up waits for that, dialogs included.
#pragma once

#include "game/core/Task.h"
#include "game/social/signin/SocialSigner.h"

class Socials;

class TaskInitSocials : public Task {
public:
    static constexpr const char* SIGN_ON_START_KEY = "GoogleLoginEnabledKey"; // in the preferences

    void Run() override;
    void InitPlatformSocialSigner(SocialType socialType, CompleteHandler completeHandler);
    void InitFacebookSocialSigner(CompleteHandler completeHandler);

private:
    static bool isSignInOnStart();
    void OnPlatformSignedInChanged(); // the next start does as the signer is now
    void SignInPlatformSocial(CompleteHandler completeHandler);
    void OnPlatfomrSocialSignInComplete();
    void SignInGameCenter(CompleteHandler completeHandler);
    void OnActiveSceneChanged();

    Service<Socials> _socials;
    Ref<SocialSigner> _platformSocialSigner;
};
