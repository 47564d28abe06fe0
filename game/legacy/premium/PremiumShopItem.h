// An entry of the earlier game's premium shop, as ZYV_PremiumShop lists them.
#pragma once

#include "engine/core/Object.h"

ENUM_HERE(PremiumRewardCategory, FreeReward, GCPack, CCPack, PremiumPacks, Ships, DialyReward, Emblems)
ENUM_HERE(PremiumRewardType, Currency, RandomItem, RandomItemUsingLevel)
ENUM_HERE(PremiumRewardPrice, Free, ByAds, ByReal)

using ItemTemplates = std::vector<Ref<engine::Object>>; // of the first inventory

inline String DebugDollarText(float price) { return Format("USD {:.7g}", price); }

struct PremiumShopItem {
    String Name = "";
    PremiumRewardCategory RewardCategory = PremiumRewardCategory::FreeReward;
    PremiumRewardType RewardType = PremiumRewardType::RandomItem;
    PremiumRewardPrice RewardPrice = PremiumRewardPrice::ByAds;
    String CurrencyName = "";
    ItemTemplates Items;
    int32_t Count = 1;
    float Discount = 1;
    bool Featured = false;
    float DebugRealPrice = 0;

    String DebugPriceVisual() const { return DebugDollarText(DebugRealPrice); }
    Ref<PremiumShopItem> Clone() const; // without the debug price
};
