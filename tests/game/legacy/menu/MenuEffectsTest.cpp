// Effects of the older main menu.
#include "engine/motion/Animator.h"
#include "engine/templates/Templates.h"
#include "engine/ui/widgets/Spinner.h"
#include "game/legacy/menu/MainMenuUiBuyEffect.h"
#include "game/legacy/menu/MainMenuUiLoadingBoxBehaviour.h"
#include "tests/game/core/GameWorld.h"

#include <gtest/gtest.h>

namespace menuEffects {

// The template's cross references matter. Both effects write into the same Name, About, Info and
// Wait objects, so each Print shows what the last call left there.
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
    // The empty description must clear the "old" text from the template, and a missing info text
    // falls back to "Unlocked". The later call passes "Won", and that replaces the fallback.
    made->Find<MainMenuUiBuyEffect>()->StartEffect("Tern", "", {}, Colour(), std::nullopt, {});
    world.App.Run(3);
    EXPECT_EQ(world.App.Print("Effects"), "Tern\nUnlocked\n");
    made->Find<MainMenuUiBuyEffect>()->StartEffect("Tern", "Fast", {}, Colour(), "Won");
    world.App.Frames();
    EXPECT_EQ(world.App.Print("Effects"), "Tern\nFast\nWon\n");
    made->Find<MainMenuUiLoadingBoxBehaviour>()->StateLoading("Done", false);
    // Wait is both the panel root and the loading effect, so passing false must switch its Spinner
    // off.
    EXPECT_FALSE(made->ChildNamed("Wait")->Find<engine::Spinner>()->On());

    auto animators = made->All<engine::Animator>(engine::Down);
    // Only one animator may be enabled at a time, so Second starts out disabled.
    EXPECT_FALSE(animators[1]->Enabled());
    animators[0]->SetEnabled(false);
    // The minimum and maximum delays are both 1, which makes the wait exact: 1.2 seconds after
    // First is switched off, Second must be running.
    world.App.Run(1.2f);
    EXPECT_TRUE(animators[1]->Enabled());
}

} // namespace menuEffects
