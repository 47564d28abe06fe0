/*
 * Builds the shop from the table of items: rows are grouped by tab, and each group becomes a tab
 * with a body of cards. Load throws the old widgets away and makes all of them anew, so it can run
 * again whenever the purchaser reports products. A tab and its body are tied together by the
 * handlers set in CreateTab, and a card's purchase goes from the body's event to the purchaser.
 */
#include "game/ui/shop/UiPremiumShop.h"

#include "engine/ui/widgets/ToggleGroup.h"
#include "game/core/UIExtensions.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/shop/Purchaser.h"
#include "game/ui/shop/UiPremiumShopTab.h"
#include "game/ui/shop/UiPremiumShopTabBody.h"

COMPONENT(UiPremiumShop, FIELD(_tabsContainer), FIELD(_tabsBodyContainer), FIELD(_tabPrefab), FIELD(_tabBodyPrefab),
          FIELD(_tabGroup))

void UiPremiumShop::OnStarted() {
    Load();
    // The cards hold prices as finished text, so they have to be built again once the products
    // have arrived.
    _purchaser->OnProductsLoaded.Subscribe(this, [this] { Load(); });
}

void UiPremiumShop::Load() {
    // Must come first, or a second Load would add its tabs to the earlier ones.
    Clean();
    // The tab takes its icon from the last row of its group.
    for (const auto& [tabId, rows] : RowsByTab()) CreateTab(GetTabVisualData(*rows.Last()), ItemsOf(rows));
    // The opening tab is that of the table's first row, whatever order the map has. A reload comes
    // back to it too.
    if (!_shopDefs->IsEmpty()) SelectTab(_shopDefs->First()->TabId, false);
}

void UiPremiumShop::Clean() {
    UIExtensions::DestroyChildren(_tabsContainer->Place());
    UIExtensions::DestroyChildren(_tabsBodyContainer->Place());
}

Map<String, UiPremiumShop::Rows> UiPremiumShop::RowsByTab() const {
    Map<String, Rows> tabs;
    for (const Ref<PremiumShopItemDef>& row : *_shopDefs) {
        // The list is made at the first row of a tab; later rows join it in the table's order.
        if (!tabs.Has(row->TabId)) tabs.Set(row->TabId, Rows());
        tabs.At(row->TabId).Add(row);
    }
    return tabs;
}

List<ShopItemData> UiPremiumShop::ItemsOf(const Rows& rows) {
    List<ShopItemData> items;
    for (const Ref<PremiumShopItemDef>& row : rows) items.Add(GetTabItemVisualData(row));
    return items;
}

PremiumShopTabVisualData UiPremiumShop::GetTabVisualData(const PremiumShopItemDef& def) {
    return PremiumShopTabVisualData::Of(def.TabId, _spritesDatabase->GetSprite(def.Icon));
}

ShopItemData UiPremiumShop::GetTabItemVisualData(const Ref<PremiumShopItemDef>& def) {
    // Price and purchase both go by the row's SkuId, so a card shows the price of the product that
    // OnBuyItem asks for.
    return New<PremiumShopItemVisualData>(def, _purchaser->GetPriceString(def->SkuId),
                                          _spritesDatabase->GetSprite(def->Icon));
}

Ref<UiPremiumShopTab> UiPremiumShop::CreateTab(const PremiumShopTabVisualData& data, const List<ShopItemData>& items) {
    auto tab = _tabPrefab->Owner().Copy({.parent = _tabsContainer})->Find<UiPremiumShopTab>();
    auto body = _tabBodyPrefab->Owner().Copy({.parent = _tabsBodyContainer})->Find<UiPremiumShopTabBody>();
    tab->Owner().SetName(data.TabType);
    body->Owner().SetName(data.TabType);
    tab->SetGroup(_tabGroup);
    // Bodies start hidden, and the tab's selection shows the right one.
    body->Owner().SetActive(false);
    body->AddItems(true, items);
    body->OnBuy.Subscribe(this, [this](const ShopItemData& item) { OnBuyItem(item); });
    // The name is copied, as the data passed in may be gone by the time the tab is selected. The
    // captured body ties this tab to its own cards.
    tab->OnSelected.Subscribe(this, [this, body, name = data.Name] {
        body->Owner().SetActive(true);
        TabSelected(name);
    });
    tab->OnUnselect.Subscribe(this, [body] { body->Owner().SetActive(false); });
    tab->SetData(data);
    return tab;
}

Ref<UiPremiumShopTab> UiPremiumShop::FindTab(const String& tabId) const {
    for (const Ref<UiPremiumShopTab>& tab : _tabsContainer->All<UiPremiumShopTab>(engine::Down))
        if (tab->TabType() == tabId) return tab;
    return nullptr;
}

void UiPremiumShop::SelectTab(const String& tabId, bool fromInit) {
    // An id without a tab leaves the selection unchanged.
    if (auto tab = FindTab(tabId)) tab->SelectToggle(true, fromInit);
}

void UiPremiumShop::OnBuyItem(const ShopItemData& item) {
    Log::Info("Buy item {}", item->Name);
    _purchaser->BuyProductID(item->Def->SkuId);
}
