// Seasons against the real game server. A state that differs from the server's would end each with an error box.
#include "engine/core/Scenes.h"
#include "game/services/gameserver/CommandProcessor.h"
#include "game/services/gameserver/RequestQueue.h"
#include "game/social/leagues/LeaguesClient.h"
#include "game/start/SteppedGame.h"
#include "game/ui/leagues/LeagueRewardCards.h"
#include "game/ui/leagues/UiLeaderboardDivisionScreen.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/LeaguesModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/tables/Definitions.h"

#include <gtest/gtest.h>

namespace season {

static void EndWith(SteppedGame& game, int64_t trophies) {
    SharedLogicCommand::LeaguesModule::ScoreSL(trophies);
    game.Play("advance 2\nskip 168\nwait screen UiLeagueResultMenu 60\nadvance 1");
}

static void Claim(SteppedGame& game) {
    game.Play("tap Moment/Button\ntap Left/Close\nwait gone screen UiLeagueResultMenu\nwait Right/Leagues\nadvance 3");
}

TEST(Season, TheBestGoUpTheLastGoDownAndEachIsPaidOnce) {
    SteppedGame game;
    auto silver = [&] { return game.Get<MoneyModule>()->GetAmount(MoneyType::MoneyTypeIngame); };
    int before = silver();
    EndWith(game, 5000);
    EXPECT_EQ(game.App().Print("Moment/Verdict"), "Place 1 in your division: you go up!\n");
    EXPECT_EQ(game.App().Print("Leagues/New"), "Bronze league\nRank IV\n");
    Claim(game);
    EXPECT_GT(silver(), before);
    EXPECT_EQ(game.Get<LeaguesModule>()->CurrentLeagueLevel(), 1);

    EndWith(game, 1);
    EXPECT_EQ(game.App().Print("Moment/Verdict"), "Place 50 in your division: one rank down.\n");
    EXPECT_EQ(game.App().Print("Old/Result/Place"), "100\n");
    Claim(game);
    before = silver();
    EXPECT_FALSE(game.Get<RequestQueue>()->IsFrozen());

    game.Restart();
    game.App().Run(5);
    EXPECT_FALSE(game.App().Visible("screen UiLeagueResultMenu"));
    EXPECT_EQ(silver(), before);
    EXPECT_EQ(game.Get<LeaguesModule>()->CurrentLeagueLevel(), 0);
    EXPECT_EQ(game.Get<LeaguesModule>()->MaxLeagueLevel(), 1);
    EXPECT_TRUE(game.Get<LeaguesClient>()->leaguePlayerInfo->UnclaimedRewards.IsEmpty());
}

TEST(Season, RankingsShowThePlayerAmongRivalsWithProfilesOfTheirOwn) {
    SteppedGame game;
    game.Play("tap Right/Leagues\nwait text:\"Place 50\"\nwait Rewards/Band\nwait Row/Own");
    auto rows = [](const char* zone) {
        return engine::Scenes::FindNamed(zone)->ChildNamed("Rows")->Place().ChildCount();
    };
    EXPECT_EQ(rows("Up"), 13);
    EXPECT_EQ(rows("Stay"), 37);
    std::vector<float> bands;
    for (auto* band : engine::Scenes::FindNamed("Stay")->Parent()->ChildNamed("Rewards")->Place().Children())
        bands.push_back(engine::UiTransform::Of(*band).Height() / 88);
    EXPECT_EQ(bands, (std::vector<float>{1, 4, 45}));

    game.Play("tap Rail/World\nwait text:\"Place 200\""); // a hundred profiles and the player's
    String best = game.Get<LeaguesClient>()->GlobalRanks[0]->Name;
    game.Play("tap Row#1\nwait Who/Line/Name");
    EXPECT_EQ(game.App().Print("Who/Line/Name"), best + "\n");
    EXPECT_EQ(game.App().Print("All/League/Name"), "Champion league\n");
    game.Play("key Escape\ntap Rail/Ladder\nwait Step/Here\nkey Escape");

    SharedLogicCommand::LeaguesModule::ScoreSL(5000);
    game.Play("advance 1\ntap Right/Leagues\ntap Rail/Division\nwait text:\"Place 1\"");
}

TEST(Season, ZonesRoundUpAndToEven) {
    struct {
        int players;
        float share;
        int top, down;
    } cases[] = {{40, 0.125f, 5, 5}, {40, 0.0625f, 3, 2}, {56, 0.0625f, 4, 4}, {50, 0.2f, 10, 10}};
    for (const auto& one : cases) {
        auto zones = UiLeaderboardDivisionScreen::ZonesOf(one.players, one.share, one.share);
        EXPECT_EQ(std::pair(zones.top, zones.down), std::pair(one.top, one.down));
    }
}

TEST(Season, TheRewardCardsShowABoxAndOnlyTheEmblems) {
    SteppedGame game;
    auto cards = game.App().Make("leagues/RewardCards", {.parent = &game.Get<Gui>()->PopUpCanvas().Owner()});
    auto tables = game.Get<Definitions>();
    cards->Find<UiLeagueRewardChestItem>(engine::Down)->SetRewardStateChest({.Name = "Prize"});
    cards->Find<UiLeagueRewardEmblemItem>(engine::Down)
        ->SetRewardStateEmblem({tables->ChestsRewardDefDict.At("league_bronze_top_5"),
                                tables->ChestsRewardDefDict.At("league_bronze_common_list")});
    game.App().Frames(2);
    EXPECT_EQ(game.App().Print("RewardCards/Box"), "Prize\n");
    EXPECT_EQ(cards->All<Keldrath::UiConsumableItem>(engine::Down).size(), 1u);
}

} // namespace season
