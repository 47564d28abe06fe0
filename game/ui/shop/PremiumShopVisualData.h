// What the shop's tabs and cards show of the rows of the table "PremiumShopItems".
#pragma once

#include "engine/render/Sprite.h"
#include "sharedlogic/tables/RewardDefs.h"

struct PremiumShopItemVisualData : Referable {
    PremiumShopItemVisualData(const Ref<PremiumShopItemDef>& def, const String& price, const Ref<engine::Sprite>& icon)
        : Name(def->Name), Description(def->Description), Price(price), Icon(icon), Def(def) {}
    virtual ~PremiumShopItemVisualData() = default;

    String Name, Description; // keys of texts
    String Price;             // as the store writes it
    Ref<engine::Sprite> Icon;
    Ref<PremiumShopItemDef> Def;
};

struct SubmarinePremiumShopItemVisualData : PremiumShopItemVisualData {
    using PremiumShopItemVisualData::PremiumShopItemVisualData;
    bool isBestBuy = false; // the highest discount of its tab
};

struct PremiumShopTabVisualData {
    String Name; // key of its label
    Ref<engine::Sprite> Icon;
    String TabType; // the rows' `TabId`

    static PremiumShopTabVisualData Of(const String& tabId, const Ref<engine::Sprite>& icon) {
        return {tabId, icon, tabId};
    }
};

using ShopItemData = Ref<PremiumShopItemVisualData>;

// The tabs that other screens lead to.
namespace ShopTab {
inline constexpr const char *HardMoney = "HardMoney", *SoftMoney = "SoftMoney", *Keys = "Keys",
                            *PremiumSub = "PremiumSub", *Special = "Special";
}
