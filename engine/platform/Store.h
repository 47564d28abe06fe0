// The platform's store, where players pay real money. `Start` is answered by exactly one of `Ready` and `StartFailed`.
// Every purchase arrives as `Bought` until somebody answers it with `Complete`: what was kept, or never answered
// because the game ended, comes again after the next start.
#pragma once

#include "base/DateTime.h"
#include "base/Decimal.h"
#include "base/Enum.h"
#include "engine/platform/Seam.h"

namespace engine {

ENUM_HERE(ProductKind, Consumable, NonConsumable, Subscription)
ENUM_HERE(PurchaseFailure, Unknown, UserCancelled, DuplicateTransaction, NotAvailable, PaymentDeclined)

struct Product {
    String Id = "";
    Map<String, String> StoreIds; // by the name of the store
    ProductKind Kind = ProductKind::Consumable;
    String Title = "", Description = "";
    Decimal Price;
    String Currency = ""; // "USD"
    bool Available = false;
    String TransactionId = ""; // these two are of its last purchase
    String Receipt = "";       // secret: neither log nor show it
};

struct SubscriptionInfo {
    String ProductId = "";
    DateTime Purchased, Expires;
    bool IsSubscribed = false, IsExpired = false, IsCancelled = false, IsFreeTrial = false, IsAutoRenewing = false;
    TimeSpan Remaining;
    bool IsIntroductory = false; // it runs at its introductory price
    String IntroductoryPrice = "";
    TimeSpan IntroductoryPeriod;
    int IntroductoryCycles = 0;
};

class Store : public Seam<Store> {
public:
    // What ships with the game, for `Start`: assets/config/products.json.
    static List<Ref<Product>> Catalogue();
    static Ref<Store> MakeLocal();

    virtual String Name() const = 0; // as in its receipts: "GooglePlay", "AppleAppStore", "fake"
    virtual void Start(const List<Ref<Product>>& products) = 0;
    virtual const List<Ref<Product>>& Products() const = 0;             // with titles and prices; empty until `Ready`
    virtual void Buy(const String& id, const String& payload = "") = 0; // the payload comes back in the receipt
    virtual void Complete(const Ref<Product>& product) = 0;
    virtual void Keep(const Ref<Product>& product) = 0;
    virtual void Restore() = 0; // what stays bought arrives as `Bought` once more
    // Only of stores that sell subscriptions. Introductory prices go by the store's own ids of the products.
    virtual Map<String, String> IntroductoryPrices() const { return {}; }
    virtual SubscriptionInfo Subscription(const Ref<Product>& product, const String& /*introductoryPrice*/) const {
        return {.ProductId = product->Id};
    }

    Event<> Ready;
    Event<String> StartFailed;
    Event<Ref<Product>> Bought;
    Event<Ref<Product>, PurchaseFailure> BuyFailed;
};

} // namespace engine
