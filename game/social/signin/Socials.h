// The signers of all services that a player can sign in with, for the whole run. The start-up initialises them.
#pragma once

#include "game/core/SceneSingleton.h"
#include "game/social/signin/SocialSigner.h"

class Socials : public SceneSingleton<Socials> {
public:
    Ref<SocialSigner> GetSocialSigner(SocialType socialType) const; // none, with an error, for a service that we lack

    Ref<Referable> StartUpTask; // kept here after the start-up, since it goes on following a signer

protected:
    void OnCreated() override;

private:
    template <class Sdk> void AddSocial(SocialType socialType);

    Map<SocialType, Ref<SocialSigner>> _socials;
};
