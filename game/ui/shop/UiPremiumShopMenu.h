// The game's shop. Of the special offers it shows only those that run, and it closes itself when one of them or a boat
// was bought. While another screen hides it, it reacts to nothing, and is built anew when it comes back.
//
//     UiPremiumShopMenu::Open(ShopTab::Keys);
#pragma once

#include "game/ui/shop/UiPremiumShop.h"

class Definitions;
class ILocalization;
class PremiumModule;
class RuzivevedoDailyRewardsModule;
class RuzivevedoModule;
class RuzivevedOpecialOffersModule;
class SharedTime;
namespace TavrinLib::UI {
class Gui;
}

namespace Keldrath {

class UiPremiumShopMenu : public UiPremiumShop {
public:
    static void Open(const String& tabId); // shows the shop, and selects the tab at the end of the frame

protected:
    void OnStarted() override;
    void OnEnabled() override;
    void OnDisabled() override { Log::Info("Battle invitations unmuted."); }
    void Load() override;
    void TabSelected(const String& tabId) override;
    void OnBuyItem(const ShopItemData& item) override { Log::Info("Buy item {}", item->Name); } // the cards buy
    PremiumShopTabVisualData GetTabVisualData(const PremiumShopItemDef& def) override;
    ShopItemData GetTabItemVisualData(const Ref<PremiumShopItemDef>& def) override;
    virtual void OnBuySubmarineComplite(int32_t serialId, int32_t slotIndex);

private:
    Rows OnOffer(const Rows& rows) const;
    Rows AtTheirOnlyPrice(const Rows& rows) const;
    bool HasEndedOffer() const;
    engine::Routine FollowOffers();
    static void SetBestBuyFlag(const List<ShopItemData>& items);
    void OnPurchaseSuccessfull(const String& productId);
    void OnBuyPremium();
    void Leave();
    bool IsShown() const { return Owner().IsActiveInHierarchy(); }

    Service<ILocalization> _localization;
    Service<Definitions> _definitions;
    Service<PremiumModule> _premiumModule;
    Service<TavrinLib::UI::Gui> _gui;
    Service<RuzivevedOpecialOffersModule> _offersModule;
    Service<SharedTime> _sharedTime;
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<RuzivevedoDailyRewardsModule> _dailyRewardsModule;
    List<ShopItemData> itemsInShop;
    String _selectedTab = "";
    bool _hasStarted = false;
};

} // namespace Keldrath
