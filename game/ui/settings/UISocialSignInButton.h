// Signs the player in to a service, or out of it.
#pragma once

#include "engine/ui/widgets/UiButton.h"
#include "game/social/signin/SocialSigner.h"

class UISocialSignInButton : public UiButton {
protected:
    void OnCreated() override; // hides it when the start-up leaves its signer alone
    void OnEnabled() override;
    void OnPointerClick(engine::PointerEvent& event) override;

private:
    SocialType _socialType = SocialType::None;
    Ref<SocialSigner> _socialSigner;
};
