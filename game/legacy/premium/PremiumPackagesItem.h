// A package or one-time offer of the earlier premium shop. Whether it was claimed is saved with the player's profile.
#pragma once

#include "game/battle/rewards/Currency.h"
#include "game/legacy/premium/PremiumPackShip.h"

ENUM_HERE(PremiumOfferCategory, None, NonPremiumOnly, PremiumOnly)

class PremiumPackagesItem {
public:
    using OfferCategory = PremiumOfferCategory;
    static constexpr const char* PACKAGE_CLAIMED_MARK = "PACKAGE_CLAIM_";

    String Name = "", Description = "";
    float DiscountValue = 4;
    bool IsUnlimited = false; // never counts as claimed
    bool IsOneTimeOffer = false;
    OfferCategory OfferType = OfferCategory::None; // whom a one-time offer is for
    int32_t RequiredLevel = 0;
    PremiumRewardPrice RewardPrice = PremiumRewardPrice::ByReal;
    List<Ref<CurrencyCost>> Currencies;
    ItemTemplates Items;
    List<Ref<PremiumPackShip>> PackShips;
    float DebugRealPrice = 0;
    std::vector<String> Emblems;

    String DebugPriceVisual() const { return DebugDollarText(DebugRealPrice); }
    bool PackageClaimed() const;
    void SetPackageClaimed(bool claimed) const;
    bool IsOfferCanBeShown() const; // throws for a one-time offer without a type

private:
    bool IsOnlyShipOwned() const;
};
