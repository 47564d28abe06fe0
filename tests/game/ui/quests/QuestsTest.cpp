#include "engine/core/Scenes.h"
#include "engine/templates/Templates.h"
#include "game/battle/modes/capture/CapturePoint.h"
#include "game/ui/play/MainMenuUiPlayGamePanelBehaviour.h"
#include "game/ui/quests/QuestNotificationIcon.h"
#include "game/ui/quests/QuestsScreen.h"
#include "game/ui/settings/ExamplePromoModuleScreen.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/RouletteModule.h"
#include "sharedlogic/modules/RuzivevedoDailyRewardsModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/tables/Definitions.h"
#include "tests/ExpectError.h"
#include "tests/game/battle/modes/Referee.h"

#include <gtest/gtest.h>

namespace quests {

using namespace engine;

constexpr const char* WithoutServer = R"({"UseLocalState": true})"; // for changes that are no commands

static void Count(const char* deed, int times) { SharedLogicCommand::QuestModule::IncrementQuestByTypeSL(deed, times); }
static int Keys(SteppedGame& game) { return game.Get<RouletteModule>()->Keys(); }
static int Gold(SteppedGame& game) { return game.Get<MoneyModule>()->GetAmount(MoneyType::MoneyTypeReal); }
static int Silver(SteppedGame& game) { return game.Get<MoneyModule>()->GetAmount(MoneyType::MoneyTypeIngame); }
static int Progress(SteppedGame& game, const String& id) {
    return game.Get<QuestModule>()->QuestStates().Find([&](const auto& state) { return state->Id == id; })->Completed;
}
static Ref<Object> OnCanvas(SteppedGame& game, const std::string& xml) {
    return Templates::FromText(xml)->Copy({.parent = &game.Get<Gui>()->Canvas().Owner()});
}
static void Claim(SteppedGame& game, const String& quest, const char* button = "Claim") {
    game.Play(Format("tap {}/Content/Active/{}\nwait Moment/Cards\nadvance 0.6\ntap Moment/Button\nadvance 0.5", quest,
                     button));
}

static void ReplaceUntil(SteppedGame& game, const List<String>& wanted) {
    for (int day = 0;; day++) {
        List<String> others;
        for (const Ref<QuestState>& state : game.Get<QuestModule>()->QuestStates())
            if (state->Id.StartsWith("regular") && !wanted.Contains(state->Id)) others.Add(state->Id);
        if (others.Count() + wanted.Count() == 3) return;
        if (day == 200) throw Error("the wanted quests never came");
        game.Play("skip 25\nadvance 0.2");
        SharedLogicCommand::QuestModule::RerollQuest(others[0]);
    }
}

TEST(Quests, AreClaimedDoubledAndRenewed) {
    SteppedGame game;
    game.Play("tap Right/Quests");
    Count("win_battle", 1);
    EXPECT_EQ(game.App().Print("regular_win_battle_1/Content/Active/Progress"), "1/2\n");
    Count("win_battle", 1);
    int keys = Keys(game), gold = Gold(game);
    Claim(game, "regular_win_battle_1", "Double");
    EXPECT_EQ(Keys(game), keys + 4);
    EXPECT_TRUE(game.App().Visible("Rail/Daily/New")); // for the win of the day
    Claim(game, "everyday_win_battle_1");
    EXPECT_EQ(Gold(game), gold + 5);
    EXPECT_FALSE(game.App().Visible("Rail/Daily/New") || game.App().Visible("text:\"Win of the day\""));
    EXPECT_TRUE(game.App().Print("Content/Cooldown").StartsWith("Starts in"));
    game.Play("tap Rail/Career");
    EXPECT_TRUE(game.App().Print("Counter/Time").StartsWith("02:59:"));

    game.Play("tap Rail/Daily\nskip 24\nwait gone Content/Cooldown\nwait Active/Replace#3");
    game.Play("tap Rail/Daily\nwait text:\"Win of the day\"");
}

TEST(Quests, TwoADayCanBeReplaced) {
    SteppedGame game;
    game.Play("tap Right/Quests");
    for (int day = 0; day < 2; day++) {
        for (int i = 0; i < 2; i++) {
            game.Play("wait Active/Replace#3");
            String before = game.App().Print("Daily/Rows");
            EXPECT_EQ(game.App().Print("Daily/Counter"), "");
            game.Play("tap Active/Replace#1\nadvance 4");
            EXPECT_NE(game.App().Print("Daily/Rows"), before);
        }
        EXPECT_FALSE(game.App().Visible("Active/Replace#1"));
        EXPECT_TRUE(game.App().Print("Counter/Time").StartsWith("23:59:"));
        game.Play("skip 24\nadvance 2");
    }
}

TEST(Quests, ACareerGoesThroughItsLevelsInTheSameRows) {
    SteppedGame game;
    Count("kill_enemies_any", 600);
    game.Play("tap Right/Quests\ntap Rail/Career");
    for (int level : {1, 2, 3}) Claim(game, Format("achievement_kill_enemies_any_{}", level));
    EXPECT_EQ(game.App().Print("achievement_kill_enemies_any_3"), "Terror of the seas\nSink enemy boats.\nDone\n");
    for (int i = 0; i < 3; i++) { // each of these hands the rows out anew
        game.Play("tap Rail/Career");
        EXPECT_EQ(game.App().Print("achievement_win_battle_1/Content/Reward"), "5\n");
    }
}

TEST(Quests, TheLockFollowsThePlayersLevel) {
    for (PresetPlayer as : {PresetPlayer::trained, PresetPlayer::veteran}) {
        SteppedGame game({.as = as, .settings = WithoutServer});
        game.Get<QuestModule>()->AddQuest(New<QuestState>({.Id = "regular_capture_points_any_1"}));
        game.Play("tap Right/Quests\ndrag Daily/Rows/View by 0,150\nadvance 1");
        EXPECT_EQ(game.App().Visible("text:\"Holding ground\""), as == PresetPlayer::veteran);
        EXPECT_EQ(game.App().Visible("text:\"Opens at level\""), as == PresetPlayer::trained);
    }
}

TEST(Quests, TheWeekEndsInItsBoxAndTheNextBegins) {
    SteppedGame game;
    game.Play("tap Right/Quests\ntap Rail/Weekly");
    String name = game.App().Print("Head/Name");
    for (const char* deed : {"win_battle", "kill_enemies_any", "earn_exp"}) Count(deed, 5000);
    for (int claimed = 0; claimed < 3; claimed++) {
        EXPECT_EQ(game.App().Print("Event/Progress"), Format("Quests done: {} of 3\n", claimed));
        game.Play("tap Active/Claim#1\nadvance 0.6\ntap Moment/Button\nadvance 0.5");
    }
    int silver = Silver(game);
    game.Play("tap Prize/Open\nwait gone Page/Rail\nwait Left/Close\ntap Left/Close\nwait Event/Done\nwait Page/Rail");
    EXPECT_GT(Silver(game), silver);
    game.Restart();
    game.Play("tap Right/Quests\ntap Rail/Weekly\nwait Event/Done\nskip 168\nwait Active/Go#3");
    EXPECT_NE(game.App().Print("Head/Name"), name);
}

TEST(Quests, GoTakesABoatThatCounts) {
    for (PresetPlayer as : {PresetPlayer::trained, PresetPlayer::veteran}) {
        SteppedGame game({.as = as, .settings = WithoutServer});
        auto row = OnCanvas(game, R"(<use template="quests/EventRow" rect="centre 1300x140"/>)");
        game.Get<QuestModule>()->AddQuest(New<QuestState>({.Id = "weekly_win_battle_3"}));
        row->Find<TavrinLib::Quests::Quest>(Own, AlsoInactive)
            ->Init(game.Get<Definitions>()->QuestDefDict.At("weekly_win_battle_3"));
        row->SetActive(true);
        auto fleet = game.Get<RuzivevedoModule>();
        auto isWestern = [&](const Ref<SubmarineItem>& boat) {
            return fleet->GetSubmarineDef(boat->ItemId)->Faction == SubmarineFaction::West;
        };
        const int64_t now = DateTime::UtcNow().Ticks();
        for (const Ref<SubmarineItem>& boat : fleet->GetAllRuzivevedo(false))
            if (isWestern(boat))
                boat->TransferTime = now + TimeSpan::TicksPerDay; // on its way
            else if (boat != fleet->GetActiveSubmarine())
                boat->ItemId = "later"; // of a version to come
        game.Play("tap Active/Go\nwait text:\"To the boats\"");
        if (as == PresetPlayer::trained) {
            game.Play("tap text:\"To the boats\"\nwait screen UiSubmarineTreeMenuController");
            continue;
        }
        for (const Ref<SubmarineItem>& boat : fleet->GetAllRuzivevedo(false)) boat->TransferTime = 0;
        game.Play("tap MessageBoxScreen/Panel/Buttons/A\nadvance 0.5\ntap Active/Go");
        EXPECT_TRUE(isWestern(fleet->GetActiveSubmarine()));
    }
}

TEST(Quests, ABattleAdvancesThem) {
    Referee battle("team");
    battle.PlayUntil([&] { return battle.IsOver(); }, &Referee::SinkEnemies);
    battle.Game.Play("wait screen UiBattleResultMenu 60\nadvance 3\ntap Plain/Take\nadvance 1");
    for (const char* id : {"regular_win_battle_1", "regular_kill_enemies_any_1", "regular_earn_exp_1",
                           "everyday_win_battle_1", "everyday_complete_missions_1", "achievement_reach_level_1"})
        EXPECT_GT(Progress(battle.Game, id), 0) << id;
}

TEST(Quests, AWinCountsForTheBoatsClassAndSideAlone) {
    for (auto [boat, weight, side, other] :
         {std::tuple{"east_t4_1", "light", "east", "heavy"}, {"west_t2_2", "heavy", "west", "east"}}) {
        auto quest = [](const char* kind) { return Format("regular_win_battle_{}_1", kind); };
        Referee battle({.as = PresetPlayer::veteran}, [&](SteppedGame& game) {
            ReplaceUntil(game, {quest(weight), quest(side), quest(other)});
            for (const Ref<SubmarineItem>& owned : game.Get<RuzivevedoModule>()->GetAllRuzivevedo(false))
                if (owned->ItemId == boat) SharedLogicCommand::RuzivevedoModule::SetActiveSubmarine(owned->SerialId);
            game.Play("battle team");
        });
        SteppedGame& game = battle.Game;
        battle.PlayUntil([&] { return battle.IsOver(); }, &Referee::SinkEnemies);
        ASSERT_TRUE(battle.ReturnsToHangar());
        EXPECT_EQ(Progress(game, quest(weight)), 1) << boat;
        EXPECT_EQ(Progress(game, quest(side)), 1) << boat;
        EXPECT_EQ(Progress(game, quest(other)), 0) << boat;
    }
}

TEST(Quests, CapturesAndTorpedoHitsCountToo) {
    SteppedGame game({.as = PresetPlayer::veteran});
    const List<String> wanted{"regular_capture_points_any_1", "regular_earn_badges_main_hit_1"};
    ReplaceUntil(game, wanted);
    game.Play("battle capture");
    Ref<CapturePoint> zone = CapturePoint::Instances.First();
    for (int turn = 0; turn < 400 && zone->OwnerTeam() != Referee::Player().GetTeam(); turn++) {
        Referee::ClearTheField();
        Referee::Put(Referee::Player(), zone->Place().Position());
        game.App().Run(0.25f);
    }
    game.Play("autopilot on\nwait screen UiBoatMenuController 900");
    for (const String& id : wanted) EXPECT_GT(Progress(game, id), 0) << id.Std();
}

TEST(Quests, ThePlainPageIconAndBanner) {
    SteppedGame game;
    auto page = OnCanvas(game, R"(<object name="Plain" rect="stretch">
        <QuestsScreen questPrefab="#Row" questContainer="#List" counters="#Left" sizeQuestPool="1"/>
        <QuestNotificationIcon questDoneImage="#Done" questActiveImage="#Busy"/>
        <QuestNotificationScreen text="#Banner" animRoot="#Banner" animatedOffset="0,50"/>
        <use template="quests/RowParts"><Quest name="#Content/Name" description="#Content/Description" questContent="#Content"
          rewardContainer="#Content/Reward" activeState="#Content/Active" getRevenueButton="#Content/Active/Claim"
          rerollButton="#Content/Active/Double" rerollLabel="#Content/Active/Double/Label" rerollTime="#Content/Active/Progress"/></use>
        <object name="List" rect="centre 1200x600"><VerticalLayout expand="width"/></object>
        <object name="Left" rect="top 50"><Text/></object><object name="Banner" rect="bottom 200"><Text/></object>
        <object name="Done" rect="left 9x9"><Image/></object><object name="Busy" rect="right 9x9"><Image/></object></object>)");
    auto isLit = [&](const char* name) { return page->ChildNamed(name)->Find<Image>()->Enabled(); };
    game.App().Frames();
    EXPECT_TRUE(isLit("Busy") && !isLit("Done"));
    Count("win_battle", 2);
    EXPECT_TRUE(!isLit("Busy") && isLit("Done"));
    game.Play("tap regular_win_battle_1/Content/Active/Claim\nwait text:\"Your reward: regular_win_battle_1\"\ntap "
              "text:\"OK\"");
    game.Play("tap Active/Double#1\nwait text:\"Replacements left: 1\"\ntap Active/Double#1\ntap Active/Double#1");
    game.Play("wait text:\"You can replace a quest again in 23:59.\"");

    for (const char* text : {"one", "two"}) page->Find<TavrinLib::Quests::QuestNotificationScreen>()->ShowMessage(text);
    game.App().Run(4.5f);
    EXPECT_EQ(game.App().Print("Plain/Banner"), "one\n");
    game.App().Run(1);
    EXPECT_EQ(game.App().Print("Plain/Banner"), "two\n");
}

TEST(DailyRewards, AWeekWithAMissedDayAndPremiumFromTheThird) {
    SteppedGame game;
    auto days = [&] { return game.Get<RuzivevedoDailyRewardsModule>(); };
    auto comeBack = [&](int hours) {
        game.Play(Format("skip {}\nadvance 1", hours));
        game.Restart();
        game.Play("wait screen UiDailyRewardScreen");
    };
    auto claim = [&](int pages) {
        game.Play("tap UiDailyRewardScreen/Panel/Button");
        for (int page = 0; page < pages; page++) game.Play("advance 0.7\ntap Rewards/Moment/Button");
        game.Play("wait gone screen UiDailyRewardScreen 2");
    };
    int silver = Silver(game);
    comeBack(24);
    claim(1);
    EXPECT_EQ(Silver(game), silver + 250);
    comeBack(48);
    claim(1);
    EXPECT_EQ(days()->claimedRegularStreakIndex(), 1);

    comeBack(24);
    game.Play("wait Premium/Lock#3\ntap UiDailyRewardScreen/Panel/Premium\nadvance 1");
    game.Play("tap Sheet/Confirm\nwait gone UiDailyRewardScreen/Panel/Premium");
    EXPECT_FALSE(game.App().Visible("Premium/Lock#1"));
    claim(4);
    for (int day = 4; day <= 7; day++) {
        comeBack(24);
        claim(2);
    }
    EXPECT_EQ(days()->claimedPremiumStreakIndex(), 6);

    game.Play("tap Right/Quests\ntap Rail/Rewards\nwait Plain/Claimed#7");
    EXPECT_TRUE(game.App().Print("Rewards/Time").StartsWith("Next reward in 23:59:"));
    game.Play("skip 24\ntap Rail/Rewards");
    EXPECT_FALSE(game.App().Visible("Plain/Claimed#1")); // the second week
    game.Play("tap Rewards/Claim\nwait screen UiChestRewardQueueScreen\nwait Plain/Claimed\nwait gone Rewards/Claim");

    SharedLogicCommand::RuzivevedoDailyRewardsModule::SetDay(27, 27); // the last two weeks come again
    game.Play("key Escape\nadvance 1\nkey Escape\nskip 25\nadvance 1");
    game.Restart();
    game.Play("wait screen UiDailyRewardScreen\nwait gone Plain/Claimed 0");
}

TEST(PromoCode, GoodUsedAndUnknown) {
    SteppedGame game;
    int gold = Gold(game);
    game.Play("tap Settings\ntap Promo/Code\ntype \"WELCOME\"");
    for (int presses = 0; presses < 2; presses++) engine::Scenes::Find<ExamplePromoModuleScreen>()->OnClick();
    game.Play("wait text:\"Code accepted. Enjoy!\"\nadvance 1\ntap Promo/Send\nwait text:\"You have used this code "
              "already.\"");
    game.Play("tap Promo/Code\ntype \"X\"\ntap Promo/Send\nwait text:\"There is no such code.\"");
    EXPECT_EQ(Gold(game), gold + 50);
}

TEST(PromoCode, PaysOnceToWhoLeavesThePageAndAsksAgain) {
    SteppedGame game;
    int gold = Gold(game);
    game.Play("tap Settings\ntap Promo/Code\ntype \"WELCOME\"");
    ExpectError("Connection error."); // the friends' client
    game.StopServers();
    game.Play("tap Promo/Send\nadvance 0.5\nkey Escape\nadvance 1\ntap Settings\nadvance 1\ntap Promo/Send\n"
              "advance 0.5");
    game.ResumeServers();
    game.Play("wait text:\"Code accepted. Enjoy!\"\nadvance 1");
    EXPECT_EQ(Gold(game), gold + 50);
}

} // namespace quests
