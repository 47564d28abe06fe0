// The prompts and widgets around a battle: rating the game, feedback, the season's rating, the event of the week.
#include "engine/ui/layout/UiTransform.h"
#include "game/analytics/StatisticTracker.h"
#include "game/kit/framework/Gui.h"
#include "game/services/Config.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/start/SteppedGame.h"
#include "game/ui/ratings/LeagueBadge.h"
#include "game/ui/ratings/RankIconsHolder.h"
#include "game/ui/ratings/RatingsScreen.h"
#include "game/ui/results/UiBattleRewardMenu.h"
#include "sharedlogic/tables/Definitions.h"
#include "tests/ExpectError.h"

#include <gmock/gmock.h>

namespace smallScreens {

using testing::HasSubstr;

static bool AsksForStars(SteppedGame& game, bool levelUp = false) {
    UiBattleRewardMenu::OnBattleRewardTaken(levelUp);
    game.App().Run(0.5f);
    return game.App().Visible("screen RateGameScreen");
}

TEST(RateGame, AsksAWinnerAgainLaterAndNeverAfterTheStars) {
    SteppedGame game;
    auto statistics = game.Get<StatisticTracker>();
    statistics->AddStatisticValue("WINS_PER_SESSION", 2);
    statistics->AddStatisticValue("MATCHES_TOTAL", 4);
    EXPECT_FALSE(AsksForStars(game));
    statistics->AddStatisticValue("MATCHES_TOTAL", 1);
    EXPECT_FALSE(AsksForStars(game, true));
    ASSERT_TRUE(AsksForStars(game));
    game.Play("tap Panel/Later");
    EXPECT_FALSE(AsksForStars(game));

    statistics->AddStatisticValue("MATCHES_TOTAL", 10);
    ASSERT_TRUE(AsksForStars(game));
    game.Play("tap Star4\nwait Star4/Lit\nwait gone Star5/Lit\nwait screen SendFeedbackScreen\nadvance 0.5");
    game.Play("tap Panel/Message\ntype \"{0}<b>\"\ntap Panel/Send\nwait text:\"Your message is on its way to us.\"");
    game.Play("tap Buttons/A");
    statistics->AddStatisticValue("MATCHES_TOTAL", 10);
    EXPECT_FALSE(AsksForStars(game));

    game.Play("open RateGameScreen\nadvance 0.5\ntap Star5\nadvance 1\ntap text:\"OK\"\nadvance 1\ntap Corner/Battle");
    EXPECT_FALSE(game.App().Visible("screen SendFeedbackScreen"));
}

TEST(RateGame, TheOlderFormThanksOnlyForWhatWasSent) {
    SteppedGame game;
    game.Play("open UIFeedback\nadvance 0.5\ntap Panel/Message\ntype \"x\"\ntap Panel/Send\nwait text:\"Thank you!\"");
    game.Play("tap Buttons/A");
    game.Get<Config>()->UseLocalState = true;
    game.Play("tap Panel/Send\nwait text:\"Error\"");
}

TEST(SeasonRating, ScreensAreEmptyUntilTheGroupComes) {
    SteppedGame game;
    auto state = game.Get<VanityState>();
    auto answer = [&](const Ref<RatingGroup>& group, int seconds) {
        state->OnVanityLoaded(group, game.Get<SharedTime>()->Now().AddSeconds(seconds));
        game.App().Run(1.1f);
    };
    game.Play("open VanityScreen\nwait screen VanityScreen\nwait gone screen VanityScreen 2\nopen VanityScreen");
    answer(state->RatingGroups()[4], 3662);
    EXPECT_THAT(game.App().Print("Panel/Text").Std(), HasSubstr("the best 5%  Season ends in 1:01:06"));

    game.Play("tap Panel/Close\nopen RatingsScreen\nadvance 1.5\nwait VanityWidget/None");
    game.Get<Gui>()->Hide<RatingsScreen>();
    game.Play("open RatingsScreen");
    answer(state->GetDefaultGroup(), 100);
    EXPECT_TRUE(game.App().Visible("VanityWidget/None"));
    answer(state->RatingGroups()[2], 100);
    EXPECT_EQ(game.App().Print("Panel/Badges"), "100%\n50%\n25%\n10%\n5%\n1%\n");
    EXPECT_EQ(game.App().Print("Panel/Position"), "25%\n");
    game.Play("wait RatingBadge/Own\nwait text:\"You are among the best 25%\""); // one is marked, not two
}

TEST(SeasonRating, BadgesOfLeaguesAndRanks) {
    SteppedGame game;
    auto ranks = game.Get<RankIconsHolder>();
    auto badge = game.App().Make("ratings/LeagueBadge")->Find<LeagueBadge>();
    badge->Initialize(ranks->GetRankIcon("Rank7"), 1200, {});
    badge->SetSizes(40, 130);
    Vec2 light = engine::UiTransform::Of(*badge->Owner().ChildNamed("Badge")->ChildNamed("Light")).Size();
    EXPECT_NEAR(light.x, 130, 0.01);
    EXPECT_NEAR(light.y, 100, 0.01);
    ExpectError("No rank icon for Admiral");
    EXPECT_FALSE(ranks->GetRankIcon("Admiral"));
}

TEST(PopUps, WaitForEachOtherAndLeaveNoBackgroundBehind) {
    SteppedGame game;
    game.Play("open UiEventScreen\nopen RateGameScreen\nadvance 0.5\nwait CapturedBackground");
    EXPECT_FALSE(game.App().Visible("screen RateGameScreen"));
    EXPECT_THAT(game.App().Print("screen UiEventScreen").Std(), HasSubstr("Reward: Advanced box\nEnds in "));
    game.Play("tap Panel/Close\nwait screen RateGameScreen\nadvance 0.5\nwait CapturedBackground\ntap Panel/Never");
    game.Play("wait gone CapturedBackground 1\nopen UiEventScreen\nadvance 0.5\ntap Panel/Go\nwait gone screen "
              "UiEventScreen");
}

} // namespace smallScreens
