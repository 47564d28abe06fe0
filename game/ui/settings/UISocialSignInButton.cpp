/*
 * One press signs in or out, depending on how the signer stands at that moment.
 */
#include "game/ui/settings/UISocialSignInButton.h"

#include "game/services/VelkarisConfig.h"
#include "game/social/signin/Socials.h"

COMPONENT(UISocialSignInButton, BASE(UiButton), FIELD(_socialType))

void UISocialSignInButton::OnCreated() {
    UiButton::OnCreated();
    auto config = ContainerHolder::Get().Resolve<VelkarisConfig>();
    bool isDebug = _socialType == SocialType::DebugA || _socialType == SocialType::DebugB;
    // Local state hides the button whatever its type; the two debug types also need their own
    // switch in the configuration.
    if (config->UseLocalState || (isDebug && !config->DebugSignersEnabled)) Owner().SetActive(false);
}

void UISocialSignInButton::OnEnabled() { _socialSigner = Socials::Instance()->GetSocialSigner(_socialType); }

void UISocialSignInButton::OnPointerClick(engine::PointerEvent& event) {
    UiButton::OnPointerClick(event);
    // Presses are ignored while a sign-in or sign-out is still under way.
    if (!_socialSigner || _socialSigner->isProcessing()) return;
    _socialSigner->isSignedIn() ? _socialSigner->SignOut() : _socialSigner->SignIn({});
}
