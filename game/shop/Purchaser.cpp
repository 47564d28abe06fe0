/*
 * Leads a purchase from the buy button to its completion. The store's events drive it: Ready fills
 * the products and prices, Bought goes to ProcessPurchase, BuyFailed to OnPurchaseFailed. A grant
 * is recognised by the rise of PurchasesCount, noted in ClaimLedger before the claim, and reported
 * to the store only when the command processor has settled it. Until then the product's id stands
 * in _unsettled, which holds back another purchase of the same product.
 */
#include "game/shop/Purchaser.h"

#include "engine/core/Time.h"
#include "game/services/gameserver/CommandProcessor.h"
#include "game/services/texts/CultureInfoHelper.h"
#include "game/shop/ClaimLedger.h"
#include "game/shop/PurchaseReceipts.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/PremiumShopModule.h"

namespace TavrinLib::PremiumShop {

using engine::ProductKind;
using engine::PurchaseFailure;
using engine::Store;
using TavrinLib::UI::GenericMessageBoxScreen;

COMPONENT(Purchaser)

static bool IsApplePhone() { return Store::Instance().Name() == EnginePurchaseReceipts::IOS; }
// A product without an id of its own for this store goes by its general id.
static String StoreSpecificId(const engine::Product& product) {
    return product.StoreIds.GetOr(Store::Instance().Name(), product.Id);
}
static Purchaser::Product ProductIn(const List<Purchaser::Product>& products, const String& id) {
    return products.Find([&](const Purchaser::Product& product) { return product->Id == id; });
}

// ---- starting the store

void Purchaser::OnStarted() {
    m_needRestore = m_needRestore || IsApplePhone();
    // The listener is shared by all purchasers. Without this return a second one would subscribe
    // too, and each purchase would be processed twice.
    if (_listener) return;
    _listener = this;
    Store& store = Store::Instance();
    store.Ready.Subscribe(this, &Purchaser::OnInitialized);
    store.StartFailed.Subscribe(this, &Purchaser::OnInitializeFailed);
    store.Bought.Subscribe(this, &Purchaser::ProcessPurchase);
    store.BuyFailed.Subscribe(this, &Purchaser::OnPurchaseFailed);
    InitializePurchasing();
}

void Purchaser::InitializePurchasing() {
    // A retry that comes after the store got ready ends here, and does not start it again.
    if (IsInitialized()) return;
    List<Product> builder;
    AddAllProductsFromGameDefinitions(builder);
    FinalizeInitialization(builder);
}

void Purchaser::AddAllProductsFromGameDefinitions(List<Product>& builder) { builder.AddRange(Store::Catalogue()); }

void Purchaser::OnInitialized() {
    Log::Info("PURCHASER: OnInitialized: PASS");
    _isStoreReady = true;
    // The prices must be there before UpdateSubscriptions, which looks them up for each
    // subscription.
    IntroductoryInfoDict = Store::Instance().IntroductoryPrices();
    _products = Store::Instance().Products();
    std::string shelf;
    for (const Product& product : _products)
        if (product->Available)
            shelf +=
                fmt::format("\n{} - {} - {} - {} - {} - {} - {}", product->Title, product->Description,
                            product->Currency, product->Price.ToString(),
                            GetPriceString(product->Price, product->Currency, 1), product->Id, EnumText(product->Kind));
    Log::Info("PURCHASER: OnInitialized: {}", shelf);
    UpdateSubscriptions(true);
    // The exchange clears the wish, so it is carried out once. RestorePurchases sets it when it is
    // called too early, and it is then made good here.
    if (std::exchange(m_needRestore, false)) RestorePurchases();
    OnProductsLoaded();
}

void Purchaser::OnInitializeFailed(const String& reason) {
    Log::Info("OnInitializeFailed InitializationFailureReason:{}", reason);
    // Each failure starts a new wait, so the attempts go on every three seconds or so until the
    // store is ready.
    StartRoutine(TryAgain());
}

engine::Routine Purchaser::TryAgain() {
    co_await engine::RealSeconds(3); // game time may stand still
    InitializePurchasing();
}

void Purchaser::RestorePurchases() {
    if (!IsInitialized()) {
        Log::Info("RestorePurchases FAIL. Not initialized.");
        m_needRestore = true;
    } else if (IsApplePhone() || Store::Instance().Name() == "MacAppStore") {
        Store::Instance().Restore();
    } else {
        Log::Info("RestorePurchases FAIL. Not supported on this platform. Current = Linux");
    }
}

// ---- a purchase

bool Purchaser::BuyProductID(const String& productId, const String& developerPayload) {
    // The open box is also the lock: while it is held no other purchase begins, so every way out
    // of a purchase has to go through HideProcessingMessageBox.
    if (_processingPaymentScreen) {
        Log::Error("Payment process has already startet before");
        return false;
    }
    if (!IsInitialized()) {
        Log::Info("BuyProductID FAIL. Not initialized.");
        return false;
    }
    Product product = ProductIn(Store::Instance().Products(), productId);
    if (!product || !product->Available) {
        Log::Info("BuyProductID: FAIL. Not purchasing product, either is not found or is not available for purchase");
        return false;
    }
    _processingPaymentScreen =
        GenericMessageBoxScreen::Show({.Caption = _localizationData->Get("ProcessingPaymentCaption"),
                                       .Description = _localizationData->Get("ProcessingPaymentDescription"),
                                       .Prefab = String("shop/") + ProcessingPaymentPrefab,
                                       .AutoHide = false});
    Log::Info("Purchasing product asychronously: '{}'", productId);
    SharedLogicCommand::PremiumShopModule::SetDeveloperPayload(developerPayload);
    // True is returned although the routine may still give up, when an earlier purchase of this
    // product does not settle in time.
    StartRoutine(BuyWhenSettled(productId, developerPayload));
    return true;
}

// A store sells nothing twice before it was told that the first is complete. That takes a moment, or until the game
// server is back.
engine::Routine Purchaser::BuyWhenSettled(String productId, String developerPayload) {
    constexpr float Patience = 5; // seconds
    // The condition is tested before the first wait, so a product with nothing unsettled is bought
    // without delay. Real time is measured, as game time may stand still.
    for (float since = engine::Time::Real; _unsettled.Contains(productId);) {
        if (engine::Time::Real - since > Patience) {
            // The waiting box goes first, which also frees the lock for another try.
            HideProcessingMessageBox();
            GenericMessageBoxScreen::Show({.Caption = _localizationData->Get("ProcessingPaymentCaption"),
                                           .Description = _localizationData->Get("PurchaseUnconfirmed"),
                                           .ButtonALabel = _localizationData->Get("SystemOK")});
            co_return;
        }
        co_await engine::NextFrame();
    }
    Store::Instance().Buy(productId, developerPayload);
}

void Purchaser::HideProcessingMessageBox() {
    // The member is emptied before the box is closed, so further calls do nothing. Several paths
    // call this without knowing whether a box is open.
    if (auto box = std::exchange(_processingPaymentScreen, {})) _gui->Close(*box);
}

int32_t Purchaser::PurchasesCount() const { return _shopModule->PurchasesCount(); }

void Purchaser::ProcessPurchase(const Product& delivered) {
    HideProcessingMessageBox();
    if (!ProductIn(Store::Instance().Products(), delivered->Id)) {
        Log::Info("ProcessPurchase: FAIL. Unrecognized product: '{}'", delivered->Id);
        return Store::Instance().Complete(delivered);
    }
    // CompleteWhenSettled still needs this transaction many frames later.
    Product product = New<engine::Product>(*delivered); // the store's own gets the next transaction
    int32_t before = PurchasesCount();
    // The claim of an earlier run has lasted. Only the completion is left to do, without a second
    // grant and without events to the listeners.
    if (ClaimLedger::WasGranted(product->TransactionId, before)) {
        StartRoutine(CompleteWhenSettled(product));
        return;
    }
    Log::Info("ProcessPurchase: PASS. Product: '{}'", product->Id);
    // This must come before the claim. Say the count is 7: 7 is written, and the claim raises the
    // count to 8. If the game ends now, the next start finds 8 > 7 and only completes the
    // purchase. If the claim was lost, the count is still 7, and the purchase is claimed anew.
    ClaimLedger::BeforeClaim(product->TransactionId, before);
    AddPurchasedItemById(product->Id, product);
    // The claim has to take effect within the call above, as the count is compared right after it.
    // An override that returns without claiming is handled here as well.
    if (PurchasesCount() == before) {
        Log::Warning("The purchase of '{}' was not granted, and comes again at the next start", product->Id);
        ClaimLedger::Forget(product->TransactionId); // another player's count may be higher
        return Store::Instance().Keep(product);
    }
    // This is started before the listeners are called, so that the serial number it notes is not
    // that of a command they send.
    StartRoutine(CompleteWhenSettled(product));
    Log::Info("Item type: {}", EnumText(product->Kind));
    // The report is not used here; the call adds the subscription to the list and logs it. With an
    // empty map it has no introductory price.
    if (product->Kind == ProductKind::Subscription) ProcessSubscription(product, {});
    OnPurchaseSuccessfull(product->Id);
    OnProductPurchased(product);
}

void Purchaser::AddPurchasedItemById(const String& skuId, const Product& product) {
    Ref<EnginePurchaseReceipt> receipt = EnginePurchaseReceipts::FromString(product->Receipt);
    // The decoded payload is put into the receipt, so the claim command carries both.
    receipt->DeveloperPayload = GetDeveloperPayload(product->Receipt);
    SharedLogicCommand::PremiumShopModule::ClaimItem(skuId, receipt);
}

// The game server may still refuse a claim that is saved here, and the store would never bring the purchase again.
engine::Routine Purchaser::CompleteWhenSettled(Product purchase) {
    // Read before the first wait, since later commands raise the number and the purchase would
    // then wait for them too.
    int32_t claim = _commandProcessor->LastSerialNumber();
    // This is the id under which the store sells the product, the same one that BuyWhenSettled
    // looks for.
    _unsettled.Add(purchase->Id);
    // A blocked processor ends the wait as well, since the claim may then never settle in this
    // run.
    while (!_commandProcessor->IsSettled(claim) && !_commandProcessor->BlockedUntilGameRestart)
        co_await engine::NextFrame();
    _unsettled.Remove(purchase->Id);
    if (!_commandProcessor->IsSettled(claim)) co_return; // the next start sees what has lasted
    // Complete comes before Forget. If the game ends between the two, the entry is still there and
    // a purchase brought again is not granted twice; the other way round it would be.
    Store::Instance().Complete(purchase);
    ClaimLedger::Forget(purchase->TransactionId);
}

void Purchaser::OnPurchaseFailed(const Product& product, PurchaseFailure reason) {
    constexpr const char* Key = "SystemErrorPurchaseFailedDescription";
    // The box stays open here, until ProcessPurchase closes it.
    if (reason == PurchaseFailure::DuplicateTransaction && IsApplePhone()) return; // the purchase itself follows
    HideProcessingMessageBox();
    String format = _localizationData->Get(Key);
    // A missing text comes back as its own key, so a built-in English one takes its place.
    if (format == Key) format = "OnPurchaseFailed: FAIL. Product: '{0}', PurchaseFailureReason: {1}";
    String message = FillText(format, {StoreSpecificId(*product), String(EnumText(reason))});
    Log::Info("{}", message);
    // A player who cancelled knows it: the box is closed and the log written, but no message is
    // shown.
    if (reason == PurchaseFailure::UserCancelled) return;
    GenericMessageBoxScreen::Show({.Caption = _localizationData->Get("SystemErrorPurchaseFailedCaption"),
                                   .Description = message,
                                   .ButtonALabel = _localizationData->Get("SystemOK")});
}

// ---- prices

String Purchaser::GetPriceString(const String& productId, Decimal multiplier) const {
    Product product = ProductIn(_products, productId);
    // Also the answer for every product before OnInitialized has filled _products.
    if (!product || product->Currency.IsNullOrEmpty()) return "N/A";
    return GetPriceString(product->Price, product->Currency, multiplier, _localizationData->CurrentLocale());
}

String Purchaser::GetPriceString(Decimal localizedPrice, const String& currencyCode, Decimal multiplier,
                                 const String& locale) {
    auto [thousands, point] = CultureInfoHelper::SeparatorsOf(locale);
    // Whole cents from here on, so the digits are split without fractions: 4.99 gives 499, then 4
    // and 99. The padding to two digits keeps 5.05 from becoming 5.5.
    int64_t cents = static_cast<int64_t>(localizedPrice * multiplier * Decimal(100));
    if (cents < 10000) return Format("{}{}{:02} {}", cents / 100, point, cents % 100, currencyCode);
    // Adding 50 rounds to the nearest unit: 123456 cents become 1235.
    std::string units = std::to_string((cents + 50) / 100);
    // Separators go in from the right, so the positions still to come stay valid: 1234567 becomes
    // 1234,567 at 4 and then 1,234,567 at 1. Stopping above 0 keeps one from standing in front.
    for (int i = static_cast<int>(units.size()) - 3; i > 0; i -= 3)
        units.insert(static_cast<size_t>(i), thousands.View());
    return Format("{} {}", units, currencyCode);
}

// ---- subscriptions, which are only reported

void Purchaser::UpdateSubscriptions(bool log) {
    // The list is built anew, so a repeated call leaves no duplicates.
    subscriptions.clear();
    _products = Store::Instance().Products();
    std::string report;
    for (const Product& product : _products) {
        // No receipt means that the product is not owned, so there is nothing to report.
        if (product->Receipt.IsNullOrEmpty()) continue;
        report += fmt::format("Item type: {}\n", EnumText(product->Kind));
        if (product->Kind == ProductKind::Subscription)
            report += ProcessSubscription(product, IntroductoryInfoDict).View();
    }
    if (log) Log::Info("PURCHASER: UpdateSubscriptions: {}", report);
}

String Purchaser::ProcessSubscription(const Product& product, const Map<String, String>& introductoryInfo) {
    HideProcessingMessageBox();
    if (EngineIAPReceipt::From(product->Receipt).Payload.IsNullOrEmpty()) {
        Log::Error("PURCHASER: Strange king of receipt: no payload. Item id: {}", product->Id);
        return "";
    }
    String report = Format("The receipt of {} gives no subscription details\n", product->Id);
    if (checkIfProductIsAvailableForSubscriptionManager(product->Receipt)) {
        // The reference points into the vector and holds only until the next one is added, so it
        // is used up within this block.
        const engine::SubscriptionInfo& info = subscriptions.emplace_back(
            Store::Instance().Subscription(product, introductoryInfo.GetOr(StoreSpecificId(*product), "")));
        report = Format("{}: bought {}, ends {}, subscribed {}, expired {}, cancelled {}, free trial {}, renews {}, "
                        "{:.0f} s left; introductory {}: {} for {} times {:.0f} s\n",
                        info.ProductId, info.Purchased.ToString(), info.Expires.ToString(), info.IsSubscribed,
                        info.IsExpired, info.IsCancelled, info.IsFreeTrial, info.IsAutoRenewing,
                        info.Remaining.TotalSeconds(), info.IsIntroductory, info.IntroductoryPrice,
                        info.IntroductoryCycles, info.IntroductoryPeriod.TotalSeconds());
    }
    Log::Info("PURCHASER: {}", report);
    return report;
}

} // namespace TavrinLib::PremiumShop
