// Tells a template's parts how a signer stands: at once when it is enabled, and at every change.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/social/signin/SocialSigner.h"

class SocialSignerDispatcher : public engine::Behaviour {
public:
    Event<bool> onSignedInChanged, onProcessingChanged;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    SocialType _socialType = SocialType::None;
    Ref<SocialSigner> _socialSigner;
};
