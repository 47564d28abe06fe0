#include "engine/platform/Store.h"

#include "base/Guid.h"
#include "base/Log.h"
#include "engine/core/Frame.h"
#include "engine/core/MainThread.h"
#include "engine/platform/Files.h"
#include "engine/platform/StoreSheet.h"
#include "engine/templates/Assets.h"
#include "engine/templates/Templates.h"

#include <nlohmann/json.hpp>

namespace engine {

namespace {

constexpr const char* StoreFile = "store.json";

// Asks the player, and charges nothing. A purchase is written down before the game hears of it, as a store does, so
// that it cannot get lost.
class LocalStore : public Store {
public:
    String Name() const override { return "fake"; }
    void Start(const List<Ref<Product>>& products) override;
    const List<Ref<Product>>& Products() const override { return _products; }
    void Buy(const String& id, const String& payload) override;
    void Complete(const Ref<Product>& product) override;
    void Keep(const Ref<Product>&) override {} // it stays written down
    void Restore() override;

private:
    struct Purchase {
        String product, transaction, payload;
        bool complete = false; // kept only for products that stay bought
    };

    void Open(const List<Ref<Product>>& products);
    Ref<Product> Find(const String& id) const {
        return _products.Find([&](const Ref<Product>& product) { return product->Id == id; });
    }
    void Ask(const Ref<Product>& product, const String& payload);
    void Sell(const Ref<Product>& product, const String& payload);
    void Deliver(const Purchase& purchase);
    void ReadPurchases();
    void WritePurchases() const;
    void Later(std::function<void()> call) { MainThread::Post(std::move(call), this); }

    List<Ref<Product>> _products;
    std::vector<Purchase> _purchases;
};

String MakeReceipt(const Product& product, const String& payload) {
    nlohmann::json bought = {
        {"productId", product.Id.Std()}, {"orderId", product.TransactionId.Std()}, {"developerPayload", payload.Std()}};
    nlohmann::json signedData = {{"json", bought.dump()}, {"signature", Guid::NewGuid().ToString().Std()}};
    return nlohmann::json{
        {"Store", "fake"}, {"TransactionID", product.TransactionId.Std()}, {"Payload", signedData.dump()}}
        .dump();
}

void LocalStore::Start(const List<Ref<Product>>& products) {
    Later([this, products, reason = Local::TakeFailure("Store")] {
        if (!reason.IsNull()) return StartFailed(reason);
        Open(products);
        Ready();
        for (const Purchase& kept : std::vector(_purchases))
            if (!kept.complete) Deliver(kept);
    });
}

// Offers what was asked for. Products that the store does not know are there, but not available.
void LocalStore::Open(const List<Ref<Product>>& products) {
    List<Ref<Product>> shelf = Catalogue();
    _products = {};
    for (const Ref<Product>& wanted : products) {
        Ref<Product> offered = shelf.Find([&](const Ref<Product>& one) { return one->Id == wanted->Id; });
        if (!offered) offered = New<Product>({.Id = wanted->Id, .StoreIds = wanted->StoreIds, .Kind = wanted->Kind});
        _products.Add(offered);
    }
    ReadPurchases();
}

void LocalStore::Buy(const String& id, const String& payload) {
    Later([this, id, payload, reason = Local::TakeFailure("Store")] {
        Ref<Product> product = Find(id);
        if (!product || !product->Available)
            return BuyFailed(product ? product : New<Product>({.Id = id}), PurchaseFailure::NotAvailable);
        if (!reason.IsNull())
            return BuyFailed(product, EnumFrom<PurchaseFailure>(reason).value_or(PurchaseFailure::Unknown));
        auto before = std::ranges::find(_purchases, id, &Purchase::product);
        if (before != _purchases.end()) { // paid for already
            if (before->complete) return BuyFailed(product, PurchaseFailure::DuplicateTransaction);
            return Deliver(Purchase(*before));
        }
        Ask(product, payload);
    });
}

void LocalStore::Ask(const Ref<Product>& product, const String& payload) {
    auto sheet = Templates::Load("platform/StoreSheet")->Copy()->Find<StoreSheet>();
    sheet->Owner().KeepAcrossScenes();
    sheet->Ask(*product);
    sheet->OnAnswer.Subscribe(this, [this, product, payload](bool buy) {
        Later([=, this] { buy ? Sell(product, payload) : BuyFailed(product, PurchaseFailure::UserCancelled); });
    });
}

void LocalStore::Sell(const Ref<Product>& product, const String& payload) {
    _purchases.push_back({product->Id, Guid::NewGuid().ToString(), payload});
    try {
        WritePurchases();
    } catch (const std::exception& error) {
        Log::Error("The purchase could not be written down, so it is not made: {}", error.what());
        _purchases.pop_back();
        return BuyFailed(product, PurchaseFailure::Unknown);
    }
    Deliver(Purchase(_purchases.back()));
}

void LocalStore::Deliver(const Purchase& purchase) {
    Ref<Product> product = Find(purchase.product);
    if (!product) return; // not offered today: it waits
    product->TransactionId = purchase.transaction;
    product->Receipt = MakeReceipt(*product, purchase.payload);
    Bought(product);
}

void LocalStore::Complete(const Ref<Product>& product) {
    auto done = std::ranges::find(_purchases, product->TransactionId, &Purchase::transaction);
    if (done == _purchases.end() || done->complete) return;
    if (product->Kind == ProductKind::Consumable)
        _purchases.erase(done);
    else
        done->complete = true;
    WritePurchases();
}

void LocalStore::Restore() {
    Later([this] {
        for (const Purchase& purchase : std::vector(_purchases))
            if (purchase.complete) Deliver(purchase);
    });
}

void LocalStore::ReadPurchases() {
    _purchases.clear();
    try {
        String text = Files::ReadText(StoreFile);
        if (text.IsNull()) return;
        for (const auto& one : nlohmann::json::parse(text.View()))
            _purchases.push_back({one.at("product").get<std::string>(), one.at("transaction").get<std::string>(),
                                  one.at("payload").get<std::string>(), one.at("complete").get<bool>()});
    } catch (const std::exception& error) {
        Files::KeepAside(StoreFile, error.what());
    }
}

void LocalStore::WritePurchases() const {
    auto file = nlohmann::json::array();
    for (const Purchase& one : _purchases)
        file.push_back({{"product", one.product.Std()},
                        {"transaction", one.transaction.Std()},
                        {"payload", one.payload.Std()},
                        {"complete", one.complete}});
    Files::Write(StoreFile, file.dump(1, ' ', false, nlohmann::json::error_handler_t::replace));
}

Ref<Product> ProductFrom(const nlohmann::json& row) {
    auto product = New<Product>();
    product->Id = row.at("id").get<std::string>();
    for (auto& [store, id] : row.at("storeIds").items()) product->StoreIds.Set(store, id.get<std::string>());
    std::string kind = row.at("kind");
    product->Kind = kind == "consumable"     ? ProductKind::Consumable
                    : kind == "subscription" ? ProductKind::Subscription
                                             : ProductKind::NonConsumable;
    product->Title = row.at("title").get<std::string>();
    product->Description = row.at("description").get<std::string>();
    product->Price = Decimal::Parse(row.at("price").get<std::string>());
    product->Currency = row.at("currency").get<std::string>();
    product->Available = row.at("available");
    return product;
}

const AppPart storePart(
    "Store", [] {}, [] { Store::Use(nullptr); }, -5);

} // namespace

List<Ref<Product>> Store::Catalogue() {
    List<Ref<Product>> products;
    String text = Assets::Text("products");
    if (text.IsNull()) return products;
    try {
        for (const auto& row : nlohmann::json::parse(text.View())) products.Add(ProductFrom(row));
    } catch (const std::exception& error) {
        Log::Error("products.json is damaged after {} products: {}", products.Count(), error.what());
    }
    return products;
}

Ref<Store> Store::MakeLocal() { return New<LocalStore>(); }

} // namespace engine
