// Buys the store's products for real money. One purchase at a time: a box waits in front of the game until the store
// has answered, and what a completed one brings is granted by a command, before any listener hears of it.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "engine/core/Routine.h"
#include "engine/platform/Store.h"
#include "game/services/texts/ILocalization.h"
#include "game/ui/framework/GenericMessageBoxScreen.h"

namespace TavrinLib::PremiumShop {

class Purchaser : public engine::Behaviour {
public:
    Event<> OnProductsLoaded; // prices can be read
    Event<String> OnPurchaseSuccessfull;

    bool BuyProductID(const String& productId, const String& developerPayload = ""); // false: it did not begin
    // "4.99 USD", from 100 on without cents: "150 USD". "N/A" for what the store does not know.
    String GetPriceString(const String& productId, Decimal multiplier = Decimal(1)) const;
    static String GetPriceString(Decimal localizedPrice, const String& currencyCode, Decimal multiplier);
    void RestorePurchases(); // only Apple's stores need that; here it says so in the log
    bool IsInitialized() const { return _isInitialized; }
    static String GetDeveloperPayload(const String& receipt); // empty for stores that send none

protected:
    void OnCreated() override;

private:
    void InitializePurchasing() { engine::Store::Instance().Start(engine::Store::Catalogue()); }
    void OnInitialized();
    void OnInitializeFailed(const String& reason);
    engine::Routine TryAgain();
    void ProcessPurchase(const Ref<engine::Product>& product);
    void OnPurchaseFailed(const Ref<engine::Product>& product, engine::PurchaseFailure reason);
    void HideProcessingMessageBox();
    Ref<engine::Product> FindProduct(const String& id) const;

    Service<ILocalization> _localizationData;
    Service<TavrinLib::UI::Gui> _gui;
    Ref<TavrinLib::UI::GenericMessageBoxScreen> _processingPaymentScreen;
    bool _isInitialized = false, m_needRestore = false;
};

} // namespace TavrinLib::PremiumShop

using TavrinLib::PremiumShop::Purchaser;
