// Buys the store's products for real money. One purchase at a time: a box waits in front of the game until the store
// has answered, and what a completed one brings is granted by a command, before any listener hears of it. The store
// holds a purchase open until nothing can take that command back, so it is granted once, whenever the game ends.
//
// The first purchaser that starts is the store's listener. The game's is KeldrathPurchaser.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "engine/core/Routine.h"
#include "engine/platform/Store.h"
#include "game/kit/framework/GenericMessageBoxScreen.h"
#include "game/services/texts/ILocalization.h"

class CommandProcessor;
class PremiumShopModule;

namespace TavrinLib::PremiumShop {

class Purchaser : public engine::Behaviour {
public:
    using Product = Ref<engine::Product>;
    static constexpr const char* ProcessingPaymentPrefab = "GenericMessageboxScreen";

    Event<> OnProductsLoaded; // prices can be read
    Event<String> OnPurchaseSuccessfull;
    Event<const Product&> OnProductPurchased;

    virtual bool BuyProductID(const String& productId, const String& developerPayload = ""); // false: it did not begin
    // "4.99 USD", from 100 on without cents: "150 USD". "N/A" for what the store does not know.
    virtual String GetPriceString(const String& productId, Decimal multiplier = Decimal(1)) const;
    static String GetPriceString(Decimal localizedPrice, const String& currencyCode, Decimal multiplier,
                                 const String& locale = "en_US");
    void RestorePurchases(); // only Apple's stores need that; with others it says so in the log
    bool IsInitialized() const { return _listener && _listener->_isStoreReady; }
    const List<Product>& Products() const { return _products; }
    const std::vector<engine::SubscriptionInfo>& Subscriptions() const { return subscriptions; }

protected:
    void OnStarted() override;
    virtual void AddAllProductsFromGameDefinitions(List<Product>& builder);
    virtual void FinalizeInitialization(const List<Product>& builder) { engine::Store::Instance().Start(builder); }
    virtual void AddPurchasedItemById(const String& skuId, const Product& product);
    int32_t PurchasesCount() const; // rises with every claim that went through

private:
    void InitializePurchasing();
    void OnInitialized();
    void OnInitializeFailed(const String& reason);
    engine::Routine TryAgain();
    void ProcessPurchase(const Product& product);
    engine::Routine BuyWhenSettled(String productId, String developerPayload);
    engine::Routine CompleteWhenSettled(Product purchase);
    void OnPurchaseFailed(const Product& product, engine::PurchaseFailure reason);
    void HideProcessingMessageBox();
    void UpdateSubscriptions(bool log);
    String ProcessSubscription(const Product& product, const Map<String, String>& introductoryInfo);

    static inline Ref<Purchaser> _listener;
    Service<ILocalization> _localizationData;
    Service<TavrinLib::UI::Gui> _gui;
    Service<PremiumShopModule> _shopModule;
    Service<CommandProcessor> _commandProcessor;
    Ref<TavrinLib::UI::GenericMessageBoxScreen> _processingPaymentScreen;
    List<Product> _products;
    List<String> _unsettled; // ids of products that are granted, but not yet complete
    std::vector<engine::SubscriptionInfo> subscriptions;
    Map<String, String> IntroductoryInfoDict; // by the store's own id of a product
    bool _isStoreReady = false, m_needRestore = false;
};

} // namespace TavrinLib::PremiumShop

using TavrinLib::PremiumShop::Purchaser;
