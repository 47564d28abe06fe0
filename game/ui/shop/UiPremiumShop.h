// The plain shop: a tab for each `TabId` of the shop's items, whose cards buy through the store. It builds its tabs
// when it starts, and again when the store tells its prices. The game's screen is UiPremiumShopMenu.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "game/ui/shop/PremiumShopVisualData.h"

class UiPremiumShopTab;
class UiPremiumShopTabBody;
namespace engine {
class ToggleGroup;
}
namespace TavrinLib::PremiumShop {
class Purchaser;
}
namespace TavrinLib::UI {
class SpritesDatabase;
}

class UiPremiumShop : public engine::Behaviour {
public:
    virtual void SelectTab(const String& tabId, bool fromInit);

protected:
    using Rows = List<Ref<PremiumShopItemDef>>;

    void OnStarted() override;
    virtual void Load();
    virtual Ref<UiPremiumShopTab> CreateTab(const PremiumShopTabVisualData& tab, const List<ShopItemData>& items);
    virtual void TabSelected(const String&) {}
    virtual void OnBuyItem(const ShopItemData& item);
    virtual PremiumShopTabVisualData GetTabVisualData(const PremiumShopItemDef& def);
    virtual ShopItemData GetTabItemVisualData(const Ref<PremiumShopItemDef>& def);

    void Clean();
    Map<String, Rows> RowsByTab() const; // in the order of their first rows
    List<ShopItemData> ItemsOf(const Rows& rows);
    Ref<UiPremiumShopTab> FindTab(const String& tabId) const;

    Service<Rows> _shopDefs;
    Service<TavrinLib::UI::SpritesDatabase> _spritesDatabase;
    Service<TavrinLib::PremiumShop::Purchaser> _purchaser;

private:
    Ref<engine::Object> _tabsContainer, _tabsBodyContainer;
    Ref<UiPremiumShopTab> _tabPrefab;
    Ref<UiPremiumShopTabBody> _tabBodyPrefab;
    Ref<engine::ToggleGroup> _tabGroup;
};
