#include "game/shop/Purchaser.h"

#include "base/Base64.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

#include <nlohmann/json.hpp>

namespace TavrinLib::PremiumShop {

using engine::PurchaseFailure;
using engine::Store;
using TavrinLib::UI::GenericMessageBoxScreen;

COMPONENT(Purchaser)

void Purchaser::OnCreated() {
    Store& store = Store::Instance();
    store.Ready.Subscribe(this, &Purchaser::OnInitialized);
    store.StartFailed.Subscribe(this, &Purchaser::OnInitializeFailed);
    store.Bought.Subscribe(this, &Purchaser::ProcessPurchase);
    store.BuyFailed.Subscribe(this, &Purchaser::OnPurchaseFailed);
    InitializePurchasing();
}

void Purchaser::OnInitialized() {
    Log::Info("PURCHASER: OnInitialized: PASS");
    _isInitialized = true;
    if (std::exchange(m_needRestore, false)) RestorePurchases();
    OnProductsLoaded();
}
void Purchaser::RestorePurchases() {
    m_needRestore = !_isInitialized;
    Log::Info(m_needRestore ? "RestorePurchases FAIL. Not initialized."
                            : "RestorePurchases FAIL. Not supported on this platform. Current = Linux");
}
void Purchaser::OnInitializeFailed(const String& reason) {
    Log::Info("OnInitializeFailed InitializationFailureReason:{}", reason);
    StartRoutine(TryAgain());
}
engine::Routine Purchaser::TryAgain() {
    co_await engine::RealSeconds(3); // game time may stand still
    InitializePurchasing();
}

Ref<engine::Product> Purchaser::FindProduct(const String& id) const {
    return Store::Instance().Products().Find([&](const Ref<engine::Product>& product) { return product->Id == id; });
}

bool Purchaser::BuyProductID(const String& productId, const String& developerPayload) {
    if (_processingPaymentScreen) {
        Log::Error("Payment process has already startet before");
        return false;
    }
    if (!_isInitialized) {
        Log::Info("BuyProductID FAIL. Not initialized.");
        return false;
    }
    Ref<engine::Product> product = FindProduct(productId);
    if (!product || !product->Available) {
        Log::Info("BuyProductID: FAIL. Not purchasing product, either is not found or is not available for purchase");
        return false;
    }
    _processingPaymentScreen =
        GenericMessageBoxScreen::Show({.Caption = _localizationData->Get("ProcessingPaymentCaption"),
                                       .Description = _localizationData->Get("ProcessingPaymentDescription"),
                                       .AutoHide = false});
    Log::Info("Purchasing product asychronously: '{}'", productId);
    SharedLogicCommand::PremiumShopModule::SetDeveloperPayload(developerPayload);
    Store::Instance().Buy(productId, developerPayload);
    return true;
}

void Purchaser::HideProcessingMessageBox() {
    if (auto box = std::exchange(_processingPaymentScreen, {})) _gui->Close(*box);
}

void Purchaser::ProcessPurchase(const Ref<engine::Product>& product) {
    HideProcessingMessageBox();
    if (!FindProduct(product->Id)) {
        Log::Info("ProcessPurchase: FAIL. Unrecognized product: '{}'", product->Id);
        return Store::Instance().Complete(product);
    }
    Log::Info("ProcessPurchase: PASS. Product: '{}'", product->Id);
    auto json = nlohmann::json::parse(product->Receipt.View(), nullptr, false);
    auto text = [&](const char* name) {
        return json.is_object() && json.contains(name) && json[name].is_string() ? String(json[name].get<std::string>())
                                                                                 : String("");
    };
    auto receipt = New<EnginePurchaseReceipt>({.Store = text("Store"),
                                               .TransactionID = text("TransactionID"),
                                               .Payload = text("Payload"),
                                               .DeveloperPayload = GetDeveloperPayload(product->Receipt)});
    SharedLogicCommand::PremiumShopModule::ClaimItem(product->Id, receipt);
    Store::Instance().Complete(product); // only now: what was not granted must come again
    OnPurchaseSuccessfull(product->Id);
}

void Purchaser::OnPurchaseFailed(const Ref<engine::Product>& product, PurchaseFailure reason) {
    HideProcessingMessageBox();
    String message =
        _localizationData->Format("SystemErrorPurchaseFailedDescription", {product->Id, String(EnumText(reason))});
    Log::Info("{}", message);
    if (reason == PurchaseFailure::UserCancelled) return;
    GenericMessageBoxScreen::Show({.Caption = _localizationData->Get("SystemErrorPurchaseFailedCaption"),
                                   .Description = message,
                                   .ButtonALabel = _localizationData->Get("SystemOK")});
}

String Purchaser::GetPriceString(const String& productId, Decimal multiplier) const {
    Ref<engine::Product> product = FindProduct(productId);
    return product ? GetPriceString(product->Price, product->Currency, multiplier) : String("N/A");
}

String Purchaser::GetPriceString(Decimal localizedPrice, const String& currencyCode, Decimal multiplier) {
    int32_t cents = static_cast<int32_t>(localizedPrice * multiplier * Decimal(100));
    bool isWhole = cents >= 10000;
    std::string units = std::to_string((cents + (isWhole ? 50 : 0)) / 100);
    for (int i = static_cast<int>(units.size()) - 3; i > 0; i -= 3) units.insert(static_cast<size_t>(i), ",");
    return isWhole ? Format("{} {}", units, currencyCode) : Format("{}.{:02} {}", units, cents % 100, currencyCode);
}

// The payload lies four documents deep, each the text of a member of the one around it.
String Purchaser::GetDeveloperPayload(const String& receipt) {
    using nlohmann::json;
    auto inner = [](const json& outer, const char* name) {
        return outer.is_object() && outer.contains(name) && outer[name].is_string()
                   ? json::parse(outer[name].get<std::string>(), nullptr, false)
                   : json();
    };
    json document = json::parse(receipt.View(), nullptr, false);
    if (!document.is_object() || document.value("Store", json()) != "GooglePlay") return "";
    json innermost = inner(inner(inner(document, "Payload"), "json"), "developerPayload");
    if (!innermost.is_object() || !innermost.contains("developerPayload")) {
        Log::Info("The product 'developerPayload' doesn't contain 'developerPayload'");
        return "";
    }
    std::optional<Bytes> payload = innermost["developerPayload"].is_string()
                                       ? Base64::Decode(innermost["developerPayload"].get<std::string>())
                                       : std::nullopt;
    return payload ? String(payload->Text()) : String("");
}

} // namespace TavrinLib::PremiumShop
