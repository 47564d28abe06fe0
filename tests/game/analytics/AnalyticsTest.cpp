/*
 * Checks what leaves the game as analytics and how it is prepared: the experiment group of a
 * player, the events that the services receive, the parsing of store receipts, and the counters
 * behind purchases. Events raised through GameStatistics are looked up in the engine's local log
 * of sent events, or caught by a subscriber. The tests with a GameWorld register the services in
 * its container before they raise events.
 */
#include "engine/platform/Analytics.h"
#include "game/analytics/AbTesting.h"
#include "game/analytics/FlurryIntegration.h"
#include "game/analytics/GameAnalyticsIntegration.h"
#include "game/analytics/GameStatistics.h"
#include "game/analytics/Services.h"
#include "tests/ExpectError.h"
#include "tests/game/core/GameWorld.h"

#include <gtest/gtest.h>

using namespace Keldrath;

namespace {

// Counts over the whole log, so a caller that wants only its own events has to compare with an
// earlier count.
int TimesSent(const char* service, const String& name) {
    int times = 0;
    for (const engine::SentEvent& event : engine::Local::Sent())
        times += event.Service == service && event.Name == name;
    return times;
}

} // namespace

// The first byte in memory is the last pair of digits in the first group: ffffff01 starts with 01,
// and 000000ff with ff. In these cases an even byte means group B and an odd one does not.
TEST(AbTestingTest, TheFirstByteOfTheIdDecides) {
    struct {
        const char* id;
        bool isInGroupB;
    } cases[] = {{"00000000-0000-0000-0000-000000000000", true},
                 {"ffffff01-ffff-ffff-ffff-ffffffffffff", false},
                 {"00000002-1111-1111-1111-111111111111", true},
                 {"000000ff-0000-0000-0000-000000000000", false}};
    for (auto [text, isInGroupB] : cases) {
        Guid id;
        ASSERT_TRUE(Guid::TryParse(text, id));
        EXPECT_EQ(ServerShared::AbTesting::IsInExperimentGroup(id), isInGroupB) << text;
    }
}

TEST(GameStatisticsTest, EconomyEventsReachBothServices) {
    ExpectError("only 10 args");
    GameWorld world;
    analytics::RegisterServices(ContainerHolder::Get());
    ContainerHolder::Get().Resolve<GameAnalyticsIntegration>()->Initialize();
    auto events = ContainerHolder::Get().Resolve<FlurryIntegration>();
    events->Initialize();
    world.App.Frames(2);

    Map<String, String> spent{
        {"CONTENT_TYPE", "MoneyTypeReal"}, {"AMOUNT", "12.5"}, {"TARGET_ID", "Submarine"}, {"ID", nullptr}};
    int before = TimesSent("EventSink", "ON_CURRENCY_SPENT");
    GameStatistics::OnEvent("ON_CURRENCY_SPENT", spent);
    EXPECT_EQ(TimesSent("EventSink", "ON_CURRENCY_SPENT"), before + 1);
    // A null value still arrives, as an empty text; "none" would mean that the key was dropped.
    EXPECT_EQ(engine::Local::Sent().back().Values.GetOr("ID", "none"), "");

    // Eight more keys make twelve, above the limit of ten. The plain event is then held back with
    // the expected error, but its FROM GA twin is sent both times.
    for (int i = 0; i < 8; i++) spent.Set(Format("K{}", i), "");
    GameStatistics::OnEvent("ON_CURRENCY_SPENT", spent); // more than the service takes
    EXPECT_EQ(TimesSent("EventSink", "ON_CURRENCY_SPENT"), before + 1);
    EXPECT_EQ(TimesSent("EventSink", "FROM GA ON_CURRENCY_SPENT"), 2);
}

// The payload is JSON inside a JSON string, so it is parsed twice. A wrong type, broken text or a
// missing signature gives no receipt.
TEST(GameAnalyticsIntegrationTest, ReadsReceiptsOfTheStore) {
    auto receipt =
        GameAnalyticsIntegration::GetReceiptData(R"({"Payload": "{\"json\": \"order\", \"signature\": \"abc\"}"})");
    ASSERT_TRUE(receipt);
    EXPECT_EQ(receipt->json, "order");
    EXPECT_EQ(receipt->signature, "abc");
    for (const char* other :
         {"", "[]", "{}", R"({"Payload": 1})", R"({"Payload": "x"})", R"({"Payload": "{\"json\": \"order\"}"})"})
        EXPECT_FALSE(GameAnalyticsIntegration::GetReceiptData(other)) << other;
}

TEST(GameStatisticsTest, PurchasesCountAfterTheyAreReported) {
    GameWorld world;
    analytics::RegisterServices(ContainerHolder::Get());
    std::vector<String> names;
    Map<String, String> last;
    GameStatistics::OnEvent.Subscribe([&](const String& name, const Map<String, String>& parameters) {
        names.push_back(name);
        last = parameters;
    });
    // The event carries the count from before the purchase, so the first says 0 and the second 1.
    GameStatistics::OnInAppPurchase("gold", "HardMoney");
    EXPECT_EQ(last.At("PURCHASES_COUNT"), "0");
    GameStatistics::OnInAppPurchase("gold", "HardMoney");
    EXPECT_EQ(last.At("PURCHASES_COUNT"), "1");
    EXPECT_EQ(last.Keys().Last(), "PURCHASES_COUNT");

    // Spending on a submarine also raises a purchase event, whose counter is named by the event
    // and the boat's id joined together.
    GameStatistics::OnCurrencySpent("MoneyTypeReal", "10", "Submarine", "east_t1_1");
    EXPECT_EQ(names.back(), "ON_SHIP_PURCHASE");
    EXPECT_EQ(GameStatistics::Counter("ON_SHIP_PURCHASEeast_t1_1"), "1");
}
