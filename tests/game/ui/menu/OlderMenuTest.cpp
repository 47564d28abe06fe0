#include "engine/motion/Animator.h"
#include "engine/templates/Templates.h"
#include "engine/ui/widgets/Spinner.h"
#include "game/ui/framework/ScreenFade.h"
#include "game/ui/menu/MainMenuUiBehaviour.h"
#include "game/ui/menu/MainMenuUiBuyEffect.h"
#include "game/ui/menu/MainMenuUiExitFromMessageBox.h"
#include "game/ui/menu/MainMenuUiLoadingBoxBehaviour.h"
#include "game/ui/menu/MainMenuUiMessageBox.h"
#include "game/ui/menu/MainMenuUiState.h"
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

TEST(OlderMenu, EffectsShowWhatTheyAreGivenAndAnimatorsTakeTurns) {
    GameWorld world;
    Ref<engine::Object> made = engine::Templates::FromText(R"(
        <object name="Effects"><Canvas/>
          <MainMenuUiBuyEffect animator="#First" itemName="#Name" itemDesc="#About" icon="#Wait" infoText="#Info"/>
          <MainMenuUiLoadingBoxBehaviour loadingEffect="#Wait" loadingPanelRoot="#Wait" loadingHeaderText="#Info"/>
          <MainMenuAnimationsController animators="#First #Second" minActivationDelay="1" maxActivationDelay="1"/>
          <object name="Name"><Text/></object><object name="About"><Text text="old"/></object><object name="Info"><Text/></object>
          <object name="Wait"><Image/><Spinner/></object>
          <object name="First"><CanvasGroup/><Animator graph="hud_reward"/></object>
          <object name="Second"><CanvasGroup/><Animator graph="hud_reward"/></object>
        </object>)")
                                   ->Copy();
    made->Find<MainMenuUiBuyEffect>()->StartEffect("Tern", "", {}, Colour(), std::nullopt, {});
    world.App.Run(3);
    EXPECT_EQ(world.App.Print("Effects"), "Tern\nUnlocked\n");
    made->Find<MainMenuUiLoadingBoxBehaviour>()->StateLoading("Done", false);
    EXPECT_FALSE(made->ChildNamed("Wait")->Find<engine::Spinner>()->On());

    auto animators = made->All<engine::Animator>(engine::Down);
    EXPECT_FALSE(animators[1]->Enabled());
    animators[0]->SetEnabled(false);
    world.App.Run(1.2f);
    EXPECT_TRUE(animators[1]->Enabled());
}

} // namespace
