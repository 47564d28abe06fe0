// Seasons against the real game server. A state that differs from the server's would end each with an error box.
#include "base/MessagePack.h"
#include "engine/core/Scenes.h"
#include "game/services/gameserver/CommandProcessor.h"
#include "game/services/gameserver/RequestQueue.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/social/leagues/LeaguesClient.h"
#include "game/start/SteppedGame.h"
#include "game/ui/leagues/LeagueRewardCards.h"
#include "game/ui/leagues/UiLeaderboardDivisionScreen.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/LeaguesModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/RuzivevedOpecialOffersModule.h"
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

TEST(Season, ALeagueOutlastsTheServersFile) {
    SteppedGame game;
    EndWith(game, 5000);
    Claim(game);
    game.Restart([&] { std::filesystem::remove_all(game.Folder() / "server"); });
    game.App().Run(3);
    EXPECT_EQ(game.Get<LeaguesClient>()->leaguePlayerInfo->LeagueLevel, 1);
}

TEST(Season, TwoThatWereMissedAreShownAndPaidInTurn) {
    SteppedGame game;
    EndWith(game, 5000);
    EndWith(game, 5000);
    game.Play("advance 2");
    for (const char* rank : {"Rank IV", "Rank III"}) {
        game.Play("wait Moment/Button\nadvance 1");
        EXPECT_TRUE(game.App().Print("Leagues/New").Contains(rank)) << rank;
        game.Play("tap Moment/Button\ntap Left/Close\nadvance 3");
    }
    EXPECT_FALSE(game.App().Visible("screen UiLeagueResultMenu"));
    EXPECT_EQ(game.Get<LeaguesModule>()->CurrentLeagueLevel(), 2);
    EXPECT_FALSE(game.Get<RequestQueue>()->IsFrozen());
}

// The standings of these two are made up: the way to a high league takes ten seasons.
TEST(Season, StragglersOfAHighLeagueGetAnOfferInTheLastHours) {
    SteppedGame game;
    game.App().Run(2);
    auto client = game.Get<LeaguesClient>();
    struct {
        int level, score, minutesLeft;
        bool offered;
    } cases[] = {{9, 299, 119, false}, {10, 300, 119, false}, {10, 299, 121, false}, {10, 299, 119, true}};
    for (const auto& one : cases) {
        client->SeasonEnd = game.Get<SharedTime>()->Now().AddSeconds(one.minutesLeft * 60);
        client->PlayerInfoUpdated(New<S::LeaguePlayerInfo>({.Score = one.score, .LeagueLevel = one.level}));
        EXPECT_EQ(game.Get<RuzivevedOpecialOffersModule>()->HasLeagueOffer(), one.offered) << &one - cases;
    }
    game.App().Run(20);
    EXPECT_FALSE(game.Get<RequestQueue>()->IsFrozen());
}

TEST(Season, AResultCountsOnceForTheQuestsAndOneWithoutARewardIsClaimedAtOnce) {
    SteppedGame game;
    game.App().Run(2);
    auto tell = [&](S::SeasonEndInfo season) {
        game.Get<LeaguesClient>()->PlayerInfoUpdated(
            New<S::LeaguePlayerInfo>({.UnclaimedRewards = {New<S::SeasonEndInfo>(season)}}));
    };
    for (int again = 0; again < 2; again++) tell({.Season = 3, .DivisionPlace = 1, .LeagueLevel = 2});
    Bytes commands = MessagePack::Write(game.Get<CommandProcessor>()->RAMBuffer);
    std::string issued(commands.begin(), commands.end()), levels;
    for (size_t at = 0; (at = issued.find("reach_league_", at)) != issued.npos;) levels += issued[at += 13];
    EXPECT_EQ(levels, "12");

    tell({.Season = 4, .DivisionPlace = 9999});
    EXPECT_TRUE(game.Get<LeaguesModule>()->IsClaimed(4));
    EXPECT_FALSE(game.Get<LeaguesModule>()->IsClaimed(3));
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
