/*
 * Drives adverts through a running game. The first test asks for rewarded videos and notes which
 * callback answers, the second records on which turns a forced advert appears, and the third plays
 * a battle to its end and expects the advert before the result menu. Text scripts do the tapping
 * and waiting, while configuration values are set directly.
 */
#include "game/analytics/AdsManager.h"

#include "game/analytics/StatisticTracker.h"
#include "game/net/friends/EngineFriendsClient.h"
#include "game/services/VelkarisConfig.h"
#include "game/start/SteppedGame.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "tests/game/battle/modes/Referee.h"

#include <gtest/gtest.h>

using Keldrath::AdsManager;

TEST(AdsManager, AVideoIsAnsweredOnceAndRewardsOnlyItsEnd) {
    SteppedGame game;
    game.App().Run(1);
    auto adverts = game.Get<AdsManager>();
    std::string heard;
    // Invitations must be muted as soon as the advert is asked for, and unmuted again after the
    // script and 2.5 seconds, also when the advert was closed early or failed.
    auto watch = [&](const char* steps) {
        adverts->ShowAd([&] { heard += "reward "; }, "freeChest", [&] { heard += "failure "; });
        EXPECT_TRUE(game.Get<EngineFriendsClient>()->MuteBattleInvitations());
        game.Play(steps);
        game.App().Run(2.5f);
        EXPECT_FALSE(game.Get<EngineFriendsClient>()->MuteBattleInvitations());
    };
    watch("tap Advert/Close");
    // This spoils only the next advert. The closed one and the spoiled one give the two failures,
    // and the one after them runs to its end for the reward.
    engine::Local::Fail("Adverts", "no filling");
    watch("");
    watch("");
    adverts->DebugInterstishional();
    game.Play("wait screen Advert\nadvance 3");
    EXPECT_EQ(heard, "failure failure reward ");
}

TEST(AdsManager, ForcedAdvertsComeOnceADayAndThenOneInN) {
    SteppedGame game;
    auto adverts = game.Get<AdsManager>();
    auto config = game.Get<VelkarisConfig>();
    game.Get<StatisticTracker>()->AddStatisticValue("MATCHES_TOTAL", 3);
    EXPECT_FALSE(adverts->IsShowInterstitional()); // as shipped
    config->IsShowInterstitionalA = true;
    EXPECT_TRUE(adverts->IsShowInterstitional());
    game.Play("tap Money/Hard\ntap ShopInfo\ntap Buttons/A");

    // One mark for each turn, x if an advert was shown: 2 gives x.x.x.x over seven turns, and 0
    // acts like 1.
    const std::pair<int, std::string> cases[] = {{3, "x..x..x"}, {2, "x.x.x.x"}, {1, "xxxxxxx"}, {0, "xxxxxxx"}};
    for (const auto& [every, expected] : cases) {
        config->ForcedMatchEveryNMatchesA = every;
        // A day passes before each case, so its first turn shows an advert whatever the previous
        // case had counted.
        game.Play("skip 24");
        std::string shown;
        while (shown.size() < expected.size()) {
            AdsManager::LoadInterstitial();
            game.App().Frames(2);
            adverts->ShowForcedAdOrIncrementCounter();
            game.App().Frames(2);
            shown += game.App().Visible("screen Advert") ? 'x' : '.';
            if (shown.back() == 'x') game.App().Tap("Advert/Close");
        }
        EXPECT_EQ(shown, expected) << every;
    }
    SharedLogicCommand::PremiumShopModule::ClaimItem("hard_100", nullptr);
    EXPECT_FALSE(adverts->IsShowInterstitional()); // any purchase ends them
}

TEST(AdsManager, TheForcedAdvertComesWithABattlesResult) {
    Referee battle("team");
    auto config = battle.Game.Get<VelkarisConfig>();
    config->IsShowInterstitionalA = true;
    config->MatchesUntilForcedAdsA = 1;
    battle.PlayUntil([&] { return battle.IsOver(); }, &Referee::SinkEnemies);
    battle.Game.Play("wait screen Advert 60\nwait gone screen Advert\nwait screen UiBattleResultMenu");
}
