/*
 * Keeps the first shop created as the shared Instance across scenes, and checks the ships of its
 * packages once at that moment. A failed check is only logged, and the package stays on offer. The
 * lookups afterwards walk the lists in order and change nothing.
 */
#include "game/legacy/premium/ZYV_PremiumShop.h"

#include "base/Log.h"
#include "game/legacy/catalogues/Catalogue.h"

COMPONENT(ZYV_PremiumShop, FIELD(_allItemList), FIELD(_dialyRewards), FIELD(_packagesList), FIELD(_oneTimeOffers))

void ZYV_PremiumShop::OnCreated() {
    if (Instance) return Owner().Destroy();
    Instance = this;
    Owner().KeepAcrossScenes();
    for (const Ref<PremiumPackagesItem>& package : _packagesList)
        for (const Ref<PremiumPackShip>& ship : package->PackShips)
            if (!ship->Validate()) Log::Error("Something wrond with package {}. Check Ships", package->Name);
}

Ref<PremiumPackagesItem> ZYV_PremiumShop::GetOneTimeOfferByLevel(int32_t level) const {
    return _oneTimeOffers.Find([&](const Ref<PremiumPackagesItem>& offer) {
        // The level must match exactly: asking for 5 skips an offer for 4. IsOfferCanBeShown comes
        // last because it can throw, so an offer without a type raises only when its level is
        // asked for and it is unclaimed.
        return offer->RequiredLevel == level && !offer->PackageClaimed() && offer->IsOfferCanBeShown();
    });
}

Ref<PremiumShopItem> ZYV_PremiumShop::GetRewardByName(const String& rewardName) const {
    Ref<PremiumShopItem> item = FindNamedEntry(_allItemList, rewardName);
    return item ? item : FindNamedEntry(_dialyRewards, rewardName);
}

Ref<PremiumShopItem> ZYV_PremiumShop::GetPremiumShipByCurrencyName(const String& rewardName) const {
    return _allItemList.Find([&](const Ref<PremiumShopItem>& item) { return item->CurrencyName == rewardName; });
}

Ref<PremiumPackagesItem> ZYV_PremiumShop::GetPackageByName(const String& rewardName) const {
    Ref<PremiumPackagesItem> package = FindNamedEntry(_packagesList, rewardName);
    return package ? package : FindNamedEntry(_oneTimeOffers, rewardName);
}
