/*
 * Plays through a stepped game and checks which notifications are left pending with the engine.
 * Game events are raised first, and the times of what they scheduled are compared in seconds from
 * now. Then hand-made schedules are thinned out by pausing and resuming the game, which is when
 * the less important ones go. Last, the cache is written, read back and damaged on disk. The
 * pending list is one shared instance, so the cases that need an empty one clear it themselves.
 */
#include "engine/platform/Files.h"
#include "game/notifications/PushNotificationsCache2.h"
#include "game/notifications/PushNotificationsTracker.h"
#include "game/social/leagues/LeaguesClient.h"
#include "game/start/SteppedGame.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/QuestModule.h"
#include "tests/ExpectError.h"

#include <gmock/gmock.h>

using engine::Notifications;
using testing::ElementsAre;

namespace {

constexpr const char *Quest = "pn_new_quest_available", *Daily = "pn_daily_bonus_available",
                     *Week = "pn_week_event_updated", *League = "pn_league_ended"; // the most important first

// Note times are local, so the present is turned into local time before subtracting. Rounding
// hides the fraction of a second that has passed since scheduling.
std::vector<int64_t> SecondsUntil(const char* defId) {
    std::vector<int64_t> seconds;
    for (const auto& entry : Notifications::Instance().Pending())
        if (entry->Note.Text == defId)
            seconds.push_back(std::llround((*entry->Note.Time - DateTime::UtcNow().ToLocalTime()).TotalSeconds()));
    return seconds;
}

} // namespace

TEST(PushNotifications, FollowWhatHappensInTheGame) {
    SteppedGame game;
    auto questCools = [&](int32_t seconds) {
        game.Get<QuestModule>()->QuestCooldownStarted.Schedule(seconds);
        SharedLogicCommand::RuzivevedoDailyRewardsModule::RefreshTime(); // any command brings it
    };
    questCools(59);
    EXPECT_THAT(SecondsUntil(Quest), ElementsAre());
    questCools(600);
    questCools(60);
    // A wait of 59 seconds schedules nothing. Of 600 and then 60 only the later call counts, and
    // five seconds are added to it: 60 + 5 = 65.
    EXPECT_THAT(SecondsUntil(Quest), ElementsAre(65));
    engine::Tell::Paused(true);
    engine::Tell::Paused(false);
    game.App().Run(66);
    EXPECT_THAT(SecondsUntil(Quest), ElementsAre());
    EXPECT_TRUE(std::ranges::count(engine::Local::Sent(), "ON_PUSH_SEND", &engine::SentEvent::Name));

    game.Play("skip 25");
    SharedLogicCommand::RuzivevedoDailyRewardsModule::ClaimAllAvailableRewards();
    EXPECT_THAT(SecondsUntil(Daily), ElementsAre(testing::AllOf(testing::Gt(0), testing::Le(86400))));

    auto leagues = game.Get<LeaguesClient>();
    leagues->SeasonEnd = DateTime::UtcNow().AddHours(1);
    leagues->PlayerInfoUpdated(New<S::LeaguePlayerInfo>({.Score = 0}));
    EXPECT_EQ(SecondsUntil(Week).size(), 1u);
    EXPECT_THAT(SecondsUntil(League), ElementsAre());
    leagues->PlayerInfoUpdated(New<S::LeaguePlayerInfo>({.Score = 1}));
    // The season ends in 3600 seconds and five are added, with two either way for time that
    // passes: 3603 to 3607. With a score of 0 there was no such notification.
    EXPECT_THAT(SecondsUntil(League), ElementsAre(testing::AllOf(testing::Ge(3603), testing::Le(3607))));
}

TEST(PushNotifications, TheLeastImportantGoWhenTheGameIsLeft) {
    SteppedGame game;
    auto tracker = game.Get<PushNotificationsTracker>();
    // The ids are the hours, so `kept` reads as times. An hour apart, League at 3 yields to Quest
    // at 2, and of two equals the later stays. In the last case League at 1 and Week at 7 go,
    // while 10 and 13 both stay though they are just as close.
    struct {
        std::vector<std::pair<int, const char*>> hours;
        std::vector<int> kept;
    } cases[] = {{{{7, Week}, {2, Quest}, {3, League}}, {2, 7}},
                 {{{2, League}, {3, Quest}}, {3}},
                 {{{2, Daily}, {3, Daily}}, {3}},
                 {{{1, League}, {4, Quest}, {7, Week}, {10, Daily}, {13, Quest}, {30, League}}, {4, 10, 13, 30}}};
    for (const auto& [hours, kept] : cases) {
        Notifications::Instance().Pending().Clear();
        for (auto [hour, defId] : hours)
            tracker->ScheduleNotification(hour, "", "", DateTime::UtcNow().ToLocalTime().AddHours(hour), defId);
        engine::Tell::Paused(true);
        engine::Tell::Paused(false);
        std::vector<int> ids;
        for (const auto& entry : Notifications::Instance().Pending()) ids.push_back(*entry->Note.Id);
        EXPECT_EQ(ids, kept);
    }
    EXPECT_EQ(tracker->GetNotificationId(DateTime(2027, 1, 1, 0, 5), 3), -5503);
    // The last minute of a leap year is the furthest a date can get within a year, and the
    // definition must still be found from its id.
    EXPECT_EQ(tracker->GetNotificationDef(tracker->GetNotificationId(DateTime(2028, 12, 31, 23, 59), 2))->Id, League);
}

TEST(PushNotifications, TheCacheKeepsItsListAndSurvivesDamage) {
    ExpectError("Failed to get push notifications cache");
    engine::Headless app;
    Keldrath::PushNotificationsCache2 cache;
    EXPECT_TRUE(cache.GetCache().IsNull());
    cache.StoreCache({New<Keldrath::PushNotificationData>({7, "a", 9})});
    // The literal is split because a hex escape takes in every hex digit that follows, so the
    // letter a would become part of \xa1.
    EXPECT_EQ(engine::Files::Read(cache.CacheFilePath).Text(), "\x91\x91\x93\x07\xa1"
                                                               "a\x09");
    EXPECT_EQ(cache.GetCache().First()->DefId, "a");
    // Two arrays are opened and the record is missing, so reading fails and the cache gives null,
    // as it did before there was a file.
    engine::Files::Write(cache.CacheFilePath, "\x91\x91");
    EXPECT_TRUE(cache.GetCache().IsNull());
}
