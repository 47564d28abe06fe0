// Widgets of older screens, at work in the whole game.
#include "engine/templates/Templates.h"
#include "engine/ui/canvas/Raycaster.h"
#include "game/kit/framework/Gui.h"
#include "game/legacy/widgets/CustomRaycastFilter.h"
#include "game/legacy/widgets/UIChatEventReciver.h"
#include "game/legacy/widgets/UiMapLevelItem.h"
#include "game/legacy/widgets/UiRouletteButton.h"
#include "game/start/SteppedGame.h"
#include "tests/ExpectError.h"
#include "tests/game/ui/framework/TestScreens.h"

#include <gtest/gtest.h>

namespace olderWidgets {

// Copies the template under the game's own canvas, so that taps played by the game can reach it.
Ref<engine::Object> Put(SteppedGame& game, const char* xml) {
    return engine::Templates::FromText(xml)->Copy({.parent = &game.Get<Gui>()->Canvas().Owner()});
}

// Both actions are set again on each pass and add to one string, so a callback left over from the
// first pass would show up as an extra word after the second tap.
TEST(RouletteButton, RunsOnlyTheActionOfItsPresentLook) {
    SteppedGame game;
    auto button = Put(game, R"(<use template="widgets/Button" name="Twofold">
        <UiRouletteButton text="#Label"/><object name="Label"><LocalizeText/></object></use>)");
    std::string pressed;
    for (bool active : {true, false}) {
        button->Find<UiRouletteButton>()->SetActiveView(
            active, [&] { pressed += "open "; }, [&] { pressed += "locked "; });
        game.Play("tap Twofold");
        EXPECT_EQ(game.App().Print("Twofold"), active ? "Open\n" : "Keys needed\n");
    }
    EXPECT_EQ(pressed, "open locked ");
}

TEST(OlderWidgets, ADifficultyReportsItsMission) {
    SteppedGame game;
    String reported;
    Put(game, R"(<object name="Level" rect="left 300x80"><Image/><Toggle/><UiMapLevelItem bg="#" name="#Name"/>
           <object name="Name" rect="stretch"><Text hit="false"/></object></object>)")
        ->Find<UiMapLevelItem>()
        ->SetData("c1_m0_hard", [&](const String& id) { reported = id; });
    // The item shows the id c1_m0_hard as the label Hard. That text has hit off, so the tap is
    // taken by the image and toggle on the level itself.
    game.Play("tap text:\"Hard\"");
    EXPECT_EQ(reported, "c1_m0_hard");
}

TEST(ChatWindow, ItsRelayNeedsAReceiver) {
    ExpectError("OnChatShow has no receiver");
    engine::Headless app;
    auto relay = engine::Object::Create("Relay")->Add<UIChatEventReciver>();
    // An object with no components has nothing to handle OnChatShow, so the relay reports the
    // error declared above.
    relay->Reciver = engine::Object::Create("Deaf");
    relay->OnChatShow();
}

TEST(CustomRaycastFilter, LetsPressesThroughInOneArea) {
    ScreensWorld world;
    auto page = world.Screens->Show<PageA>();
    page->Owner().Add<CustomRaycastFilter>();
    engine::Templates::FromText(R"(<object name="Area" rect="bottom-left 150x150"/>)", "Area")
        ->Copy({.parent = &page->Owner()})
        ->Add<AllowRaycastArea>();
    world.App.Frames(2);
    auto passes = [](float x) { return !!engine::Raycaster::HitAt({x, 50}); };
    // The area's 150 units make 100 pixels here, so x from 0 to 99 is inside and 100 is the first
    // point outside.
    EXPECT_TRUE(passes(0));
    EXPECT_TRUE(passes(99));
    EXPECT_FALSE(passes(100)); // 150 units at this size
    // With no area set the filter stops limiting presses, so the point refused above is hit again.
    CustomRaycastFilter::SetRayCastArea(nullptr);
    EXPECT_TRUE(passes(100));
}

} // namespace olderWidgets
