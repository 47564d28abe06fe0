/*
 * Plays real stretches of the game, such as shopping, upgrading, a party with a friend, a battle
 * and a restart, and compares what the analytics services received with written lists. Sink turns
 * the engine's log of sent events into short lines for that. Some counters are read directly from
 * GameStatistics or StatisticTracker instead. Where a sink is made matters, because events sent
 * before it are left out.
 */
#include "engine/platform/Preferences.h"
#include "engine/templates/Templates.h"
#include "game/analytics/GameStatistics.h"
#include "game/analytics/StatisticTracker.h"
#include "game/kit/framework/Gui.h"
#include "game/notifications/PushNotificationsTracker.h"
#include "game/start/Peer.h"
#include "game/start/SteppedGame.h"
#include "game/ui/modes/MapScreen.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/PerksModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "tests/ExpectError.h"
#include "tests/game/battle/modes/Referee.h"

#include <gmock/gmock.h>

using Keldrath::GameStatistics;

namespace {

// What a service got since this was made, each event as its name and the values of some keys.
class Sink {
public:
    // The marker goes into the shared log itself. A newer Sink therefore also cuts off what an
    // older one would have returned.
    Sink() { engine::Local::Send({"Test", "Start", {}}); }

    std::vector<std::string> Got(const char* service, const std::vector<String>& keys) const {
        std::vector<std::string> lines;
        for (const engine::SentEvent& event : engine::Local::Sent()) {
            // Everything collected before the latest marker is dropped, which leaves only the
            // events after it.
            if (event.Service == "Test") lines.clear();
            if (event.Service != service || event.Name.StartsWith("FROM GA")) continue;
            lines.push_back(event.Name.Std());
            // Values follow the order in the event, not that of `keys`: ID is asked for first
            // below, yet a currency gain prints as type, amount, ID.
            for (const auto& [key, value] : event.Values)
                if (std::ranges::count(keys, key)) lines.back() += " " + value.Std();
        }
        return lines;
    }
};

} // namespace

TEST(StatisticsCounter, AnEveningInTheShopAsTheSinksSeeIt) {
    SteppedGame game;
    game.App().Run(1);
    Sink sink;
    game.Play(R"(tap Left/Offer
                 tap Money/Hard
                 advance 0.1
                 tap hard_100/Buy
                 tap Sheet/Confirm
                 tap Money/Keys
                 advance 0.1
                 tap keys_10/Buy
                 tap Buttons/A
                 advance 60)");
    // Due after 1800 seconds, while the pause below lasts an hour. The notification thus falls
    // into the pause, and coming back reports both the 3600 seconds and the return by push.
    game.Get<PushNotificationsTracker>()->ScheduleNotification("pn_league_ended", 1800);
    engine::Tell::Paused(true);
    game.Play("skip 1");
    engine::Tell::Paused(false);

    // The exact list in its exact order, so one additional or missing event fails here. The later
    // tests use IsSupersetOf, which ignores order and extra events.
    EXPECT_THAT(
        sink.Got("EventSink", {"ID", "SHOP_TYPE", "CONTENT_TYPE", "AMOUNT", "PRICE", "productId", "LAST_MENU",
                               "TIME_SINCE_SESSION_COMPLITE"}),
        testing::ElementsAreArray(
            {"ON_PACK_OFFER_CLICK offer_starter", "ON_SCREEN_VIEW UiBoatMenuController",
             "ON_PREMIUM_SHOP_CLICK Special", "ON_PREMIUM_SHOP_CLICK HardMoney", "ON_SHOP_ITEM_CLICK hard_100",
             "ON_SCREEN_VIEW GenericMessageboxScreen", "ON_CURRENCY_GAIN MoneyTypeReal 100 shop_hard_100",
             "VALIDATED_IN_APP_PURCHASE hard_100 HardMoney 0.99", "Payment hard_100",
             "ON_IN_APP_PURCHASE hard_100 HardMoney", "ON_PREMIUM_SHOP_CLICK HardMoney", "ON_PREMIUM_SHOP_CLICK Keys",
             "ON_SHOP_ITEM_CLICK keys_10", "ON_CURRENCY_SPENT MoneyTypeReal keys_10 40",
             "ON_CURRENCY_GAIN Keys 10 shop_keys_10", "ROOKIE_STATUS UiPremiumShopMenu",
             "ON_SESSION_COMPLITE UiPremiumShopMenu", "ON_SESSION_CONTINUE 3600", "ON_PUSH_RETURN pn_league_ended"}));
    // The same evening in the other service: the price of 0.99 arrives as 99 cents, and the 40
    // spent on keys as a sink of the currency that was bought before.
    EXPECT_THAT(sink.Got("EconomySink", {"flow", "currency", "amount"}),
                testing::ElementsAre("Resource Source MoneyTypeReal 100", "Business USD 99",
                                     "Resource Sink MoneyTypeReal 40", "Resource Source Keys 10"));
}

TEST(StatisticsCounter, UpgradesAndBoatsAreReported) {
    SteppedGame game({.as = PresetPlayer::veteran});
    game.App().Run(1);
    Sink sink;
    auto fleet = game.Get<RuzivevedoModule>();
    SharedLogicCommand::SubmarineUpgradesModule::TryUpgrade(SubmarineBlueprintType::Hull, fleet->ActiveSubmarineIndex(),
                                                            0);
    SharedLogicCommand::RuzivevedoModule::BuyAndEquipSubmarine("west_t1_1", fleet->GetEmptySlot());
    EXPECT_THAT(sink.Got("EventSink", {"CONTENT_TYPE", "UPGRADE_TYPE", "SHIP_ID"}),
                testing::IsSupersetOf({"ON_CURRENCY_SPENT Blueprint", "ON_CURRENCY_SPENT MoneyTypeIngame",
                                       "ON_SHIP_UPGRADE east_t4_1 Hull", "ON_SHIP_PURCHASE west_t1_1"}));

    Ref<SubmarineItem> boat = fleet->GetActiveSubmarine();
    SharedLogicCommand::PerksModule::LevelUp(boat, 5);
    // Copied before the choice, since the names are still needed for the comparison after it.
    List<String> perks = game.Get<PerksModule>()->PerksToChoose(boat->SerialId).Copy();
    SharedLogicCommand::PerksModule::ChoosePerk(boat->SerialId, perks[1]);
    // Both offered perks are reported and then the chosen one, so the second name appears twice.
    // It must be the last event sent.
    EXPECT_EQ(sink.Got("EventSink", {"ID_PERK_A", "ID_PERK_B", "ID_PERK_CHOSEN"}).back(),
              fmt::format("ON_PERK_SELECT {0} {1} {1}", perks[0], perks[1]));
}

TEST(StatisticsCounter, FriendsGiftsAndTheirPartysBattleAreReported) {
    SteppedGame game({.as = PresetPlayer::veteran});
    ExpectError("Not Loaded Level!"); // the peer has never seen a hangar
    Sink sink;
    Peer ann(game);
    ann.Befriend();
    // The peer has to listen before the script sends the invitation, or the wait for the joined
    // friend below would not end well.
    ann.client->Lobby()->OnRoomInvite.Subscribe([](const auto& invite) { invite->Accept(nullptr); });
    game.Play("tap Home/Player\ntap Rail/Friends\ntap Tabs/Gifts\nadvance 0.5\ntap Gift/Send\nadvance 1\nkey Escape");
    game.Get<Gui>()->Show<MapScreen>();
    game.Play("advance 0.5\ntap Rail/Team\ntap Party/Invite\ntap Friend/Invite\nwait Friend/Joined\ntap Panel/Done\n"
              "advance 1\ntap Content/Fight\nwait Player/Hull 120");
    EXPECT_THAT(sink.Got("EventSink", {"KEY_FRIEND_COUNT", "KEY_COUNT_FRIEND_BATTLE"}),
                testing::IsSupersetOf({"ON_ADD_FRIEND 1", "ON_SEND_GIFT", "ON_BATTLE_START 2"}));
}

TEST(StatisticsCounter, ABattleIsCountedAndReported) {
    // Made ahead of the battle, so that the events of its start are included.
    Sink sink;
    Referee battle("team");
    battle.Play(62);
    // A pause in the middle of the battle closes the session with Battle as the last menu, and the
    // return is reported as a continued battle.
    engine::Tell::Paused(true);
    engine::Tell::Paused(false);
    battle.PlayUntil([&] { return battle.IsOver(); }, &Referee::SinkEnemies);
    ASSERT_TRUE(battle.ReturnsToHangar());
    EXPECT_THAT(
        sink.Got("EventSink", {"LAST_MENU"}),
        testing::IsSupersetOf({"ON_BATTLE_START", "ON_BRAWL_END", "BATTLE_ROOKIE_STATUS", "ROOKIE_STATUS Battle",
                               "ON_SESSION_COMPLITE Battle", "ON_BATTLE_CONTINUE", "ON_BATTLE_END"}));
    EXPECT_EQ(GameStatistics::Counter("MATCHES_TOTAL"), "1");
}

TEST(StatisticsCounter, SessionsAddUpOverRestarts) {
    SteppedGame game;
    // 47 hours are one full day and 23 hours more, which counts as 1 day since the last login.
    game.Play("advance 125\nskip 47");
    game.Restart();
    game.App().Run(61);
    EXPECT_EQ(GameStatistics::Counter("SESSION_NUMBER"), "2");
    EXPECT_EQ(GameStatistics::Counter("DAYS_SINCE_LAST_LOGIN"), "1");
    // 125 and 61 seconds were played, 186 in all, which would be out of tolerance. Whole minutes
    // of each session give 120 + 60 = 180. The skipped hours do not count.
    EXPECT_NEAR(game.Get<StatisticTracker>()->GetLabel("SESSIONS_TIME_TOTAL").Value(), 180, 3);

    // A date that cannot be read counts as no days away and is replaced at the next start.
    engine::Preferences::SetText("LAST_LOGIN_DATE", "yesterday");
    game.Restart();
    EXPECT_EQ(GameStatistics::Counter("DAYS_SINCE_LAST_LOGIN"), "0");
    EXPECT_THAT(engine::Preferences::Text("LAST_LOGIN_DATE").Std(), testing::StartsWith("-"));
}
