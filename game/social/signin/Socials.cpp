/*
 * Builds one signer for each supported service, with the SDK component on a child object of its
 * own, and hands them out by type.
 */
#include "game/social/signin/Socials.h"

#include "game/services/VelkarisConfig.h"
#include "game/social/signin/SocialSdks.h"

COMPONENT(Socials)

template <class Sdk> void Socials::AddSocial(SocialType socialType) {
    // Serves twice: for `GooglePlay` the object is called "GooglePlaySocialSigner", which begins
    // the SDK's log lines, and the syncher gets plain "GooglePlay".
    String name(EnumText(socialType));
    Ref<ISocialSdk> sdk = engine::Object::Create(name + "SocialSigner", &Owner())->Add<Sdk>();
    _socials.Set(socialType, New<SocialSigner>(sdk, New<SocialServerSyncher>(name)));
}

void Socials::OnCreated() {
    AddSocial<GooglePlaySocialSdk>(SocialType::GooglePlay);
    AddSocial<FacebookSocialSdk>(SocialType::Facebook);
    if (!ContainerHolder::Get().Resolve<VelkarisConfig>()->DebugSignersEnabled) return; // they take any typed account
    AddSocial<DebugLoginerSocialSdk>(SocialType::DebugA);
    AddSocial<DebugLoginerSocialSdk>(SocialType::DebugB);
}

Ref<SocialSigner> Socials::GetSocialSigner(SocialType socialType) const {
    Ref<SocialSigner> signer = _socials.GetOr(socialType, nullptr);
    if (!signer) Log::Error("No support for socialType {}", EnumText(socialType));
    return signer;
}
