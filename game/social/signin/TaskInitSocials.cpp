/*
 * Starts the signers in a chain of handlers: the platform's service is initialised and, if the
 * saved flag allows, signed in, and only then is the social network initialised and the task
 * completed. The flag in the preferences decides about the sign-in and is rewritten from the
 * signer's state around each attempt and whenever that state changes. The task therefore goes on
 * listening after it has completed.
 */
#include "game/social/signin/TaskInitSocials.h"

#include "engine/core/Scenes.h"
#include "engine/platform/Preferences.h"
#include "game/core/Utilities.h"
#include "game/net/rooms/RoomClient.h"
#include "game/services/VelkarisConfig.h"
#include "game/social/signin/Socials.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

void TaskInitSocials::Run() {
    auto config = ContainerHolder::Get().Resolve<VelkarisConfig>();
    if (config->UseLocalState) return OnComplete(*this); // no server to bind an account on
    // The signer's event is subscribed with this task as the listener, so something has to hold
    // the task once the start-up lets go of it.
    _socials->Keep(this);
    // The same setting made `Socials` add these two, so the lookup finds them. The task does not
    // wait for their `Init`.
    if (config->DebugSignersEnabled)
        for (SocialType debug : {SocialType::DebugA, SocialType::DebugB}) _socials->GetSocialSigner(debug)->Init({});
    InitPlatformSocialSigner(SocialType::GooglePlay, Bound(this, [this] {
                                 InitFacebookSocialSigner(Bound(this, [this] { OnComplete(*this); }));
                             }));
}

void TaskInitSocials::InitFacebookSocialSigner(CompleteHandler completeHandler) {
    _socials->GetSocialSigner(SocialType::Facebook)->Init(std::move(completeHandler));
}

void TaskInitSocials::InitPlatformSocialSigner(SocialType socialType, CompleteHandler completeHandler) {
    // A second call may bring another signer; the old one must no longer write the flag.
    if (_platformSocialSigner) _platformSocialSigner->onSignedInChanged.Unsubscribe(this);
    _platformSocialSigner = _socials->GetSocialSigner(socialType);
    if (!_platformSocialSigner) return Complete(completeHandler);
    _platformSocialSigner->Init(Bound(this, [this, socialType, completeHandler] {
        Log::Info("{} isSignInOnStart: {}", EnumText(socialType), isSignInOnStart() ? "True" : "False");
        if (!isSignInOnStart()) return Complete(completeHandler);
        // Before the attempt this normally writes 0, and only a success writes 1 again. A first
        // start finds no key and reads 1; if its sign-in then fails, 0 stays and the next start
        // does not try.
        OnPlatformSignedInChanged(); // a sign-in that never ends is not tried again
        socialType == SocialType::GameCenter ? SignInGameCenter(completeHandler)
                                             : SignInPlatformSocial(completeHandler);
    }));
    _platformSocialSigner->onSignedInChanged.Subscribe(this, &TaskInitSocials::OnPlatformSignedInChanged);
}

bool TaskInitSocials::isSignInOnStart() { return engine::Preferences::Int(SIGN_ON_START_KEY, 1) == 1; }

void TaskInitSocials::OnPlatformSignedInChanged() {
    engine::Preferences::SetInt(SIGN_ON_START_KEY, _platformSocialSigner->isSignedIn());
}

void TaskInitSocials::SignInPlatformSocial(CompleteHandler completeHandler) {
    // The handler is also called when the signer refuses because `Init` has already signed in, so
    // the name is passed on in that case too.
    _platformSocialSigner->SignIn(Bound(this, [this, completeHandler] {
        OnPlatfomrSocialSignInComplete();
        Complete(completeHandler);
    }));
}

void TaskInitSocials::OnPlatfomrSocialSignInComplete() {
    if (_platformSocialSigner->isSignedIn())
        SharedLogicCommand::PlayerIdentity::SetSocialNetworkNameSL(_platformSocialSigner->authData()->socialName);
    OnPlatformSignedInChanged();
}

// That service covers the screen, so it waits for the hangar while a battle is connected.
void TaskInitSocials::SignInGameCenter(CompleteHandler completeHandler) {
    // Drops a wait left from an earlier call, so that the scene change is not subscribed twice.
    engine::Scenes::OnActiveChanged.Unsubscribe(this);
    if (ContainerHolder::Get().Resolve<RoomClient>()->GetState() == rooms::State::Disconnected)
        return SignInPlatformSocial(std::move(completeHandler));
    engine::Scenes::OnActiveChanged.Subscribe(this, &TaskInitSocials::OnActiveSceneChanged);
    // The start-up goes on without the sign-in, which then comes later from
    // `OnActiveSceneChanged`.
    Complete(completeHandler);
}

void TaskInitSocials::OnActiveSceneChanged() {
    if (!Utilities::IsMainMenu) return;
    // Unsubscribed before signing in, so that one wait leads to one attempt. The handler is empty
    // because the start-up has already been answered.
    engine::Scenes::OnActiveChanged.Unsubscribe(this);
    SignInPlatformSocial({});
}
