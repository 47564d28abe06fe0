// The signers of all services that a player can sign in with, for the whole run. The start-up initialises them.
#pragma once

#include "game/core/SceneSingleton.h"
#include "game/social/signin/SocialSigner.h"

class Socials : public SceneSingleton<Socials> {
public:
    Ref<SocialSigner> GetSocialSigner(SocialType socialType) const; // none, with an error, for a service that we lack

    // Whoever goes on following a signer after the start-up stays as long as the signers.
    void Keep(Ref<Referable> follower) { _follower = std::move(follower); }

protected:
    void OnCreated() override;

private:
    template <class Sdk> void AddSocial(SocialType socialType);

    Map<SocialType, Ref<SocialSigner>> _socials;
    Ref<Referable> _follower;
};
