// The catalogue of the earlier game's premium shop, from "Singleton/ZYV_PremiumShop". It is made when first asked for;
// the older menu asks it whether a one-time offer is due. Each lookup gives the first match, or none.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/legacy/premium/PremiumPackagesItem.h"

class ZYV_PremiumShop : public engine::Behaviour {
public:
    static inline Ref<ZYV_PremiumShop> Instance; // the first one stays; a later one destroys its own object

    Ref<PremiumPackagesItem> GetOneTimeOfferByLevel(int32_t level) const; // unclaimed, and meant for this player
    Ref<PremiumShopItem> GetRewardByName(const String& rewardName) const; // items, then daily rewards
    Ref<PremiumShopItem> GetPremiumShipByCurrencyName(const String& rewardName) const;
    Ref<PremiumPackagesItem> GetPackageByName(const String& rewardName) const; // packages, then one-time offers

protected:
    void OnCreated() override;

private:
    List<Ref<PremiumShopItem>> _allItemList, _dialyRewards;
    List<Ref<PremiumPackagesItem>> _packagesList, _oneTimeOffers;
};
