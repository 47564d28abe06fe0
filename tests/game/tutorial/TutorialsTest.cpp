// The tutorials in the whole game, off the road that tests/game/road/first-hour.drive takes.
#include "game/battle/controls/ControlsUtilities.h"
#include "game/services/gameserver/CommandProcessor.h"
#include "game/start/SteppedGame.h"
#include "game/ui/play/BattleRequest.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/TutorialModule.h"

#include <gtest/gtest.h>

// Each chapter is played twice: up to its first step and into a restart, then from its opening to
// its end. The restart must change neither the silver nor the chapter, and only the full run may
// move the chapter on by one.
TEST(Tutorials, QuittingInsideOneLosesNothingAndItBeginsAgain) {
    const struct {
        const char *name, *opens, *first, *rest;
    } chapters[] = {
        {"upgrades_tutorial", "tap Menu/Workshop", "tap Lines/ButtonsPanel/Next",
         "tap Blueprints/ButtonsPanel/Next\ntap Upgrade/ButtonsPanel/Next"},
        {"buy_submarine_tutorial", "wait Coach/Tree", "tap tag:TutorTree", "tap Tern/ButtonsPanel/Next"},
        {"modules_tutorial", "tap Menu/Modules", "tap Slots/ButtonsPanel/Next",
         "tap Store/ButtonsPanel/Next\ntap Fit/ButtonsPanel/Next"},
        {"leagues_tutorial", "tap Right/Leagues", "tap Division/ButtonsPanel/Next",
         "tap Bands/ButtonsPanel/Next\ntap Season/ButtonsPanel/Next"},
        {"bases_tutorial", "tap Right/Bases", "tap Headquarters/ButtonsPanel/Next", "tap tag:TutorBuild"},
    };
    SteppedGame game;
    auto silver = [&] { return game.Get<MoneyModule>()->GetAmount(S::MoneyType::MoneyTypeIngame); };
    SharedLogicCommand::TutorialModule::SetChapter(1);
    // The chapter is set before the restart, so that the game starts up with chapter 1 as its
    // current one.
    game.Restart(); // the dock has dropped its monitors
    for (int chapter = 1; const auto& [name, opens, first, rest] : chapters) {
        SCOPED_TRACE(name);
        SharedLogicCommand::ChestModule::GiveByRewardId("shop_soft_100000");
        auto earned = silver();
        // The chapter before ended without a restart, so its screen may still cover the menu.
        // Chapter 1 comes straight after a restart and has nothing to close.
        if (chapter > 1) game.Play("key Escape");
        game.Play(Format("{}\n{}\nadvance 1", opens, first));

        game.Restart();
        EXPECT_EQ(silver(), earned);
        EXPECT_EQ(game.Get<TutorialModule>()->CurrentChapter(), chapter);
        game.Play(Format("{}\n{}\n{}\nwait gone Coach", opens, first, rest));
        // The increment is both the expected value and the step of the loop, which has none in its
        // head.
        EXPECT_EQ(game.Get<TutorialModule>()->CurrentChapter(), ++chapter);
    }
}

TEST(Tutorials, TheFirstFailedUpgradeIsExplained) {
    SteppedGame game({.as = PresetPlayer::veteran});
    SharedLogicCommand::TutorialModule::ResetTutorialByIdSL("upgrades_chance_tutorial");
    // The upgrade is repeated until the coach appears, so the test does not depend on how many
    // tries come before the first failure.
    game.Play(R"(tap Menu/Workshop
        repeat
          tap Action/Upgrade
          advance 8
          tap Buttons/Ok
          advance 2
        until Coach/Chance
        tap Chance/ButtonsPanel/Next
        tap tag:TutorMore
        wait gone Coach)");
    EXPECT_TRUE(game.Get<TutorialModule>()->IsTutorialCompleted(TutorialType::upgrades_chance_tutorial));
    EXPECT_TRUE(game.Get<CommandProcessor>()->SyncAllowed());
}

TEST(Tutorials, WhoTrainsAgainMayLeaveAndKeepsTheOwnControls) {
    SteppedGame game;
    // The preset is chosen before the training begins, so the last check shows that the training
    // did not leave another one behind.
    ControlsUtilities::SetControlsPresetId(PlayerControlsPresetId::Classic);
    BattleRequest::StartTutorial();
    game.Play(R"(wait RiseHint 40
        tap IngameCanvas/Exit
        tap text:"OK"
        wait screen UiBoatMenuController 30)");
    EXPECT_EQ(ControlsUtilities::ControlsPresetId(), PlayerControlsPresetId::Classic);
    EXPECT_TRUE(game.Get<CommandProcessor>()->SyncAllowed());
}

TEST(Tutorials, WhoLeavesTheFirstTrainingHasDoneWithIt) {
    SteppedGame game({.as = PresetPlayer::none});
    game.Play(R"(tap text:"Accept"
        wait RiseHint 40
        key Tab
        tap text:"OK"
        wait screen UiBoatMenuController 30)");
    // The restart shows that leaving was recorded: the game must now open in the menu and not in
    // the training.
    game.Restart();
    EXPECT_TRUE(game.App().Visible("UiBoatMenuController"));
}
