/*
 * Looks up the signer of its type on enabling, passes on its state and then follows its two events
 * until it is disabled.
 */
#include "game/ui/settings/SocialSignerDispatcher.h"

#include "game/social/signin/Socials.h"

COMPONENT(SocialSignerDispatcher, FIELD(_socialType), EVENT(onSignedInChanged), EVENT(onProcessingChanged))

void SocialSignerDispatcher::OnEnabled() {
    _socialSigner = Socials::Instance()->GetSocialSigner(_socialType);
    // Sent before the check below, so that listeners hear "not signed in" even when there is no
    // signer.
    onSignedInChanged(_socialSigner && _socialSigner->isSignedIn());
    if (!_socialSigner) return Log::Error("SocialSigner type {} not found", EnumText(_socialType));
    onProcessingChanged(_socialSigner->isProcessing());
    _socialSigner->onSignedInChanged.Subscribe(this, [this] { onSignedInChanged(_socialSigner->isSignedIn()); });
    _socialSigner->onProcessingChanged.Subscribe(this, [this] { onProcessingChanged(_socialSigner->isProcessing()); });
}

void SocialSignerDispatcher::OnDisabled() {
    if (!_socialSigner) return;
    // Undoes what OnEnabled subscribed, so a disabled object passes nothing on.
    _socialSigner->onSignedInChanged.Unsubscribe(this);
    _socialSigner->onProcessingChanged.Unsubscribe(this);
}
