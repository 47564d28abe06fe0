// From a battle's last shot to its reward in the player's hands, through the real servers.
#include "game/social/leagues/LeaguesClient.h"
#include "game/ui/results/UiTeamStats.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/BattleResultsModule.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/PlayerIdentity.h"
#include "tests/game/battle/modes/Referee.h"

#include <gtest/gtest.h>

namespace homecoming {

struct Won : Referee {
    explicit Won(const char* what) : Referee(what) {
        PlayUntil([&] { return IsOver(); }, &Referee::SinkEnemies);
        Game.Play("wait screen UiBattleResultMenu 60\nadvance 3");
    }
    int Number(const String& target) { return std::stoi(Game.App().Print(target).Std()); }
    int Silver() { return Game.Get<MoneyModule>()->GetAmount(MoneyType::MoneyTypeIngame); }
    int Experience() { return Game.Get<ExperienceModule>()->Exp(); }
};

TEST(Homecoming, TheRewardOnScreenIsTheOneThatIsPaidEvenAfterARestart) {
    Won battle("team");
    SteppedGame& game = battle.Game;
    int silver = battle.Number("Plain/Lines/Money/Value"), experience = battle.Number("Plain/Lines/Experience/Value"),
        trophies = battle.Number("Plain/Lines/Trophies/Value");
    EXPECT_EQ(game.App().Print("UiBattleResultMenu/Title"), "Victory\n");
    EXPECT_EQ(battle.Number("Premium/Lines/Money/Value"), 2 * silver);

    game.Play("tap Plain/Details");
    EXPECT_EQ(battle.Number("Total/Count#1"), experience);
    game.Play("tap Breakdown/Panel/Close\ntap Reward/Statistics\nwait text:\"Enemy team\"\ntap Statistics/More\nwait "
              "FullRow#8");

    game.Restart();
    game.Play("wait screen UiBattleResultMenu");
    int before = battle.Silver(), experienceBefore = battle.Experience();
    game.Play("tap Plain/Take\nwait gone screen UiBattleResultMenu\nadvance 1");
    EXPECT_GE(battle.Silver(), before + silver); // a new level pays too
    EXPECT_EQ(battle.Experience(), experienceBefore + experience);
    auto leagues = game.Get<LeaguesClient>();
    leagues->Login(leagues->PlayerId, "Nemo", "", true);
    game.App().Run(1);
    EXPECT_EQ(leagues->leaguePlayerInfo->Score, trophies);

    game.Restart();
    game.App().Run(35);
    EXPECT_FALSE(game.App().Visible("screen UiBattleResultMenu"));
    EXPECT_EQ(battle.Experience(), experienceBefore + experience);
}

TEST(Homecoming, PremiumBoughtOnTheSpotDoublesAMissionsReward) {
    Won battle("c1_m0_easy");
    EXPECT_EQ(battle.Game.App().Print("UiBattleResultMenu/Title"), "Victory\n");
    EXPECT_FALSE(battle.Game.App().Visible("Reward/Statistics"));
    int offered = battle.Number("Premium/Lines/Experience/Value"), before = battle.Experience();
    SharedLogicCommand::ChestModule::GiveByRewardId("premium_15d");
    battle.Game.Play("advance 3\nwait gone Cards/Plain");
    EXPECT_NEAR(battle.Number("Premium/Lines/Experience/Value"), offered, 1);
    battle.Game.Play("tap Premium/Take");
    EXPECT_NEAR(battle.Experience() - before, offered, 1);
}

TEST(Homecoming, TheBestStandFirstAndEqualOnesKeepTheirOrder) {
    auto line = [](int32_t id, int32_t kills, int32_t assists) {
        return New<S::PlayerScores>({.kills = kills, .assists = assists, .id = id});
    };
    std::string order;
    for (const auto& one : StatsList::Ordered({line(1, 2, 0), line(2, 2, 0), line(3, 1, 2), line(4, 0, 5)}))
        order += std::to_string(one->id);
    EXPECT_EQ(order, "4312");
}

} // namespace homecoming
