// Hooks that older trainings used.
#include "engine/templates/Templates.h"
#include "game/legacy/tutorial/TutorialFinish.h"
#include "game/legacy/tutorial/TweenAlpha_StandartGUI.h"
#include "game/legacy/tutorial/UI_TutorialWidget.h"
#include "game/start/SteppedGame.h"
#include "tests/game/core/GameWorld.h"

#include <gtest/gtest.h>

namespace olderTutorials {

// FinishTutorial is called on a bare new object while a battle is running, so the hook has to work
// with no fields set, and the menu controller must then appear within the wait.
TEST(OlderTutorials, AStepCanEndTheBattle) {
    SteppedGame game;
    game.Play("battle team\nwait Player/Hull 120");
    engine::Object::Create("Finish")->Add<TutorialFinish>()->FinishTutorial();
    game.Play("wait screen UiBoatMenuController 30");
}

TEST(OlderTutorials, AHintPulsesForAWhileAndHidesItself) {
    GameWorld world;
    auto hints = engine::Templates::FromText(R"(<object name="Hints"><Canvas/>
        <object name="Pad" rect="right 200x200"><Image/><TweenAlpha_StandartGUI Style="PinPong3" Speed="2" PingPongIterationMax="8"/></object>
        <object name="Hint" rect="top 40"><UI_TutorialWidget/></object></object>)")
                     ->Copy();
    // The Ref turns false once the tween removes itself, which is how the check after the long run
    // sees that its 8 iterations are over.
    auto pulse = hints->Find<TweenAlpha_StandartGUI>(engine::Down);
    world.App.Run(0.2f);
    EXPECT_LT(pulse->curretValue(), 1);
    world.App.Run(5);
    EXPECT_FALSE(pulse);
    // The hint may be hidden by now, so the search has to take in inactive objects too.
    EXPECT_FALSE(hints->Find<UI_TutorialWidget>(engine::Down, engine::AlsoInactive)->State());
}

} // namespace olderTutorials
