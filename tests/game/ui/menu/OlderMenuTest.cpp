#include "engine/motion/Animator.h"
#include "engine/templates/Templates.h"
#include "engine/ui/widgets/Spinner.h"
#include "game/battle/hud/menu/MainMenuUiBehaviour.h"
#include "game/battle/hud/menu/MainMenuUiExitFromMessageBox.h"
#include "game/battle/hud/menu/MainMenuUiMessageBox.h"
#include "game/battle/hud/menu/MainMenuUiState.h"
#include "game/battle/hud/scores/MainMenuUiGrabEffect.h"
#include "game/battle/hud/scores/MainMenuUiKillEffect.h"
#include "game/battle/player/KillType.h"
#include "game/kit/framework/ScreenFade.h"
#include "tests/ExpectError.h"
#include "tests/game/core/GameWorld.h"

#include <gtest/gtest.h>

namespace {

Ref<engine::Object> MakeOlderMenu() {
    return engine::Templates::FromText(R"(
        <object name="Menu"><Canvas/><CanvasScaler/><Raycaster/>
          <MainMenuUiState uiState="MainMenu"/>
          <MainMenuUiBehaviour><list field="PanelsList">
            <MainMenuUiPanel Panel="#/MainMenu" AdditionPanels="#/Money" isMainPanel="true"/>
            <MainMenuUiPanel Panel="#/Money"/>
            <MainMenuUiPanel Panel="#/Settings"/>
            <MainMenuUiPanel Panel="#/Logo" IgnoreHidding="true"/>
          </list></MainMenuUiBehaviour>
          <object name="MainMenu" active="false"/><object name="Money" active="false"/><object name="Logo"/>
          <object name="Settings"><MainMenuUiSettingsBehaviour/></object>
          <use template="menu/MessageBox"><MainMenuUiExitFromMessageBox behaviour="CUSTOM"/></use>
        </object>)")
        ->Copy();
}

TEST(OlderMenu, TheStateChoosesThePanelAndTheBackKeyLeadsOutStepByStep) {
    GameWorld world;
    Ref<engine::Object> menu = MakeOlderMenu();
    auto shown = [&] {
        world.App.Frames(2);
        std::string names;
        for (const auto& panel : menu->Find<MainMenuUiBehaviour>()->PanelsList)
            if (panel->GetPanelState()) names += panel->GetPanelId().Std() + " ";
        return names;
    };
    int left = 0;
    menu->Find<MainMenuUiExitFromMessageBox>(engine::Down)->OnQuitAcceptCustomAction = [&] { left++; };
    Ref<MainMenuUiMessageBox> box = menu->Find<MainMenuUiMessageBox>(engine::Down);
    EXPECT_EQ(shown(), "MainMenu Money Logo ");

    world.App.Run(2);
    menu->Find<MainMenuUiState>()->ChangeState(MainMenuInterfaceState::Settings, false);
    EXPECT_EQ(shown(), "Settings Logo ");
    EXPECT_EQ(ScreenFade::Alpha(), 0);
    world.App.Key("Escape");
    EXPECT_EQ(shown(), "MainMenu Money Logo ");
    EXPECT_GT(ScreenFade::Alpha(), 0);
    EXPECT_FALSE(box->IsAnyBoxesShowed());

    world.App.Play("advance 2\nkey Escape\ntap Choice/Close\nkey Escape\ntap Choice/Buttons/A");
    EXPECT_EQ(left, 1);
    EXPECT_FALSE(box->IsAnyBoxesShowed());
    EXPECT_THROW(menu->Find<MainMenuUiBehaviour>()->OpenPanel("Inventory", true, false, false), NullError);
}

TEST(OlderMenu, AMessageHidesTheHealthBarsAndAnswersOnce) {
    GameWorld world;
    Ref<engine::Object> bars = engine::Templates::FromText("<object name='Bars'><HealthbarRoot/></object>")->Copy();
    Ref<engine::Object> menu = MakeOlderMenu();
    Ref<MainMenuUiMessageBox> box = menu->Find<MainMenuUiMessageBox>(engine::Down);
    int cancelled = 0;
    box->ShowMessageBox(
        "Dive", "Now?", MainMenuUiMessageBoxType::MessageChoose, [] { ADD_FAILURE(); }, [&] { cancelled++; }, false);
    world.App.Run(2);
    EXPECT_FALSE(bars->IsActive());
    EXPECT_FALSE(world.App.Visible("Choice/Close"));
    world.App.Tap("Choice/Buttons/B");
    box->MessageBoxesList.back()->OnCallClose();
    EXPECT_EQ(cancelled, 1);
    EXPECT_TRUE(bars->IsActive());

    ExpectError("Cusrtom event is broke!");
    world.App.Play("key Escape\ntap Choice/Buttons/A");
    EXPECT_FALSE(box->IsAnyBoxesShowed());
    box->MessageBoxesList.pop_back();
    EXPECT_THROW(box->ShowMessageBox("", "", MainMenuUiMessageBoxType::MessageChoose, {}, {}, true), NullError);
}

TEST(OlderMenu, ARewardStaysForFiveSecondsAfterTheLastDeed) {
    GameWorld world;
    Ref<engine::Object> canvas = engine::Templates::FromText("<object name='Hud'><Canvas/></object>")->Copy();
    Ref<engine::Object> rewards = world.App.Make("hud/scores/Rewards", {.parent = canvas});
    Ref<engine::Object> kill = rewards->ChildNamed("Kill/Card"), grab = rewards->ChildNamed("Grab/Card");
    MainMenuUiKillEffect::Instance->StartEffect(10, KillType::KILL);
    MainMenuUiGrabEffect::Instance->StartEffectGrab(3);
    world.App.Run(3);
    ExpectError("Kill type is undefined!");
    MainMenuUiKillEffect::Instance->StartEffect(25, KillType::UNDEF);
    world.App.Run(0.5f);
    EXPECT_TRUE(kill->IsActive());
    EXPECT_TRUE(grab->IsActive());
    world.App.Run(4);
    EXPECT_TRUE(kill->IsActive());
    EXPECT_FALSE(grab->IsActive());
    world.App.Run(1);
    EXPECT_FALSE(kill->IsActive());
}

} // namespace
