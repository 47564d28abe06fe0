/*
 * Checks the way from a price or receipt to a completed purchase. Price texts, product ids,
 * receipts and the claim ledger are tested by direct calls. The tests with a SteppedGame destroy
 * its own Purchaser first and add another, so that the start of the store happens under their
 * control: with a failure, or with AppleStore in place of the local one. The engine moves on when
 * a test runs frames, so a retry or a restore shows after Run or Frames.
 */
#include "engine/core/Headless.h"
#include "engine/core/Scenes.h"
#include "engine/platform/Device.h"
#include "game/analytics/GameStatistics.h"
#include "game/legacy/examples/shop/PremiumShopExample.h"
#include "game/legacy/examples/shop/SubmarinePremiumGame.h"
#include "game/shop/ClaimLedger.h"
#include "game/shop/KeldrathPurchaser.h"
#include "game/shop/PurchaseReceipts.h"
#include "game/start/SteppedGame.h"
#include "sharedlogic/modules/PremiumShopModule.h"
#include "sharedlogic/tables/Definitions.h"
#include "tests/ExpectError.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

using namespace TavrinLib::PremiumShop;

TEST(Purchaser, WritesPricesWithCentsOnlyBelowAHundred) {
    // The product of price and count decides, not the price: 49.99 times 3 is 149.97 and so
    // becomes 150. Below a hundred the cents are cut, not rounded, as 4.999 shows; from there on
    // the whole number is rounded.
    const std::tuple<const char*, int, const char*> prices[] = {
        {"4.999", 1, "4.99 USD"}, {"99.99", 1, "99.99 USD"},         {"149.99", 1, "150 USD"},
        {"49.99", 3, "150 USD"},  {"1234567.4", 1, "1,234,567 USD"}, {"15000000", 2, "30,000,000 USD"}};
    for (auto [price, times, text] : prices)
        EXPECT_EQ(Purchaser::GetPriceString(Decimal::Parse(price), "USD", Decimal(times)), text);
    EXPECT_EQ(Purchaser::GetPriceString(Decimal::Parse("4.99"), "EUR", 1, "de_DE"), "4,99 EUR");
    EXPECT_EQ(Purchaser::GetPriceString(1499, "RUB", 1, "ru_RU"), "1 499 RUB");
}

TEST(Purchaser, GroupBHasItsPrefixBehindThePackages) {
    EXPECT_EQ(Keldrath::KeldrathPurchaser::ForGroupB("gold"), "group_b_gold");
    EXPECT_EQ(Keldrath::KeldrathPurchaser::ForGroupB("com.zelkora.keldrath.gold"), "com.zelkora.keldrath.group_b_gold");
}

TEST(Purchaser, ReadsReceipts) {
    using nlohmann::json;
    auto android = [](const json& data) {
        // JSON inside strings inside JSON: Payload is a text that holds json, that is a text that
        // holds developerPayload, and that once more a text with the data. Hence a dump at each
        // level.
        json payload = {{"json", json{{"developerPayload", data.dump()}}.dump()}};
        return json{{"Store", "GooglePlay"}, {"Payload", payload.dump()}}.dump();
    };
    // After each receipt come the developer payload and whether it is a subscription's. For
    // GooglePlay the row with the trial fields counts as one, though one of them is false; for
    // AppleAppStore a Payload is enough. Broken JSON gives an empty text and false instead of an
    // exception.
    const std::tuple<std::string, const char*, bool> receipts[] = {
        {android({{"developerPayload", "Z2lmdA=="}}), "gift", false},
        {android({{"is_free_trial", true}, {"has_introductory_price_trial", false}}), "", true},
        {R"({"Store": "AppleAppStore", "Payload": "x"})", "", true},
        {R"({"Store": "GooglePlay", "Payload": "{}"})", "", false},
        {R"({"Store": "AppleAppStore"})", "", false},
        {"[1", "", false}};
    for (const auto& [receipt, payload, isSubscription] : receipts) {
        EXPECT_EQ(GetDeveloperPayload(receipt), payload) << receipt;
        EXPECT_EQ(checkIfProductIsAvailableForSubscriptionManager(receipt), isSubscription) << receipt;
    }
}

TEST(ClaimLedger, AnotherPurchaseDoesNotMakeALostClaimCount) {
    engine::Headless app;
    ClaimLedger::BeforeClaim("lost", 4);
    ClaimLedger::BeforeClaim("granted", 4);
    // Both claims were noted at a count of 4, so a count of 5 stands for one grant, and that is
    // credited to the later claim.
    EXPECT_TRUE(ClaimLedger::WasGranted("granted", 5));
    EXPECT_FALSE(ClaimLedger::WasGranted("lost", 5));
}

TEST(Purchaser, TriesTheStoreAgainAndTheEarlierOneSellsToo) {
    SteppedGame game;
    game.Get<Purchaser>()->Owner().DestroyNow();
    engine::Local::Fail("Store", "no network");
    auto earlier = engine::Object::Create("Purchaser")->Add<Keldrath::SubmarinePremiumGame>();
    // 2.5 seconds are too short for the second attempt after the failed start, and one more is
    // enough.
    game.App().Run(2.5f);
    EXPECT_FALSE(earlier->BuyProductID("hard_100"));
    EXPECT_EQ(earlier->GetPriceString("hard_100"), "N/A");
    game.App().Run(1);
    ShopItemData item = earlier->GetTabItemVisualData(game.Get<Definitions>()->PremiumShopItemDefs.First());
    EXPECT_EQ(item->Price, "0.99 USD");
    earlier->OnBuyItem(item);
    game.Play("tap Sheet/Confirm\nadvance 1");
    EXPECT_EQ(game.Get<PremiumShopModule>()->PurchasesCount(), 1);
}

namespace {

// Holds two subscriptions of the player's, one with a damaged receipt.
struct AppleStore : engine::Store {
    String Name() const override { return "AppleAppStore"; }
    void Start(const List<Ref<engine::Product>>&) override { Ready(); }
    const List<Ref<engine::Product>>& Products() const override { return products; }
    void Buy(const String&, const String&) override {}
    void Complete(const Ref<engine::Product>&) override {}
    void Keep(const Ref<engine::Product>&) override {}
    void Restore() override { restores++; }

    static Ref<engine::Product> Subscribed(const char* id, const char* receipt) {
        return New<engine::Product>({.Id = id, .Kind = engine::ProductKind::Subscription, .Receipt = receipt});
    }
    // Both receipts contain s3cret, which must not turn up in the log. The second has no Payload,
    // and for that it is left out of Subscriptions.
    List<Ref<engine::Product>> products{Subscribed("month", R"({"Store": "AppleAppStore", "Payload": "s3cret"})"),
                                        Subscribed("year", R"({"Store": "AppleAppStore", "TransactionID": "s3cret"})")};
    int restores = 0;
};

} // namespace

TEST(Purchaser, RestoresOnApplesStoreReportsSubscriptionsAndLogsNoReceipt) {
    ExpectError("Strange king of receipt");
    SteppedGame game;
    game.Get<Purchaser>()->Owner().DestroyNow();
    auto store = New<AppleStore>();
    engine::Store::Use(store);
    std::string logged;
    int sink = Log::AddSink([&](auto, const String& text, const String&) { logged += text.View(); });
    auto purchaser = engine::Object::Create("Purchaser")->Add<Purchaser>();
    game.App().Frames(2);
    bool wasDebug = std::exchange(engine::Device::IsDebug, true); // which logs the events' values
    Keldrath::GameStatistics::OnValidatedInAppPurchase("month", "", "1", "USD", "1", store->products[0]->Receipt);
    engine::Device::IsDebug = wasDebug;
    Log::RemoveSink(sink);
    EXPECT_EQ(store->restores, 1);
    ASSERT_EQ(purchaser->Subscriptions().size(), 1u);
    EXPECT_EQ(purchaser->Subscriptions()[0].ProductId, "month");
    // RECEIPT shows that the event was logged at all; without it the missing secret would prove
    // nothing.
    EXPECT_THAT(logged, testing::AllOf(testing::HasSubstr("RECEIPT"), testing::Not(testing::HasSubstr("s3cret"))));
}

TEST(ShopExamples, TheSceneBuysByItselfAndFromItsCards) {
    engine::Headless app;
    engine::Scenes::LoadNow("PremiumShopExample");
    // The first confirmation answers a purchase that the scene began by itself; the tap on
    // premium_3 begins the second.
    app.Play("tap Sheet/Confirm\ntap Rail/PremiumSub\ntap premium_3/Buy\ntap Sheet/Confirm\nadvance 1");
    EXPECT_EQ(ContainerHolder::Get().Resolve<PremiumShopModule>()->PurchasesCount(), 2);
}

TEST(ShopExamples, TheShortestOneReachesTheStore) {
    engine::Headless app;
    engine::Object::Create("Example")->Add<SuperSimpleInapp>();
    app.Run(1);
    EXPECT_TRUE(ContainerHolder::Get().Resolve<Purchaser>()->IsInitialized());
    EXPECT_FALSE(app.Visible("screen StoreSheet")); // its product is another game's
}
