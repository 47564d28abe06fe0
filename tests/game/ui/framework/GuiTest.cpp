#include "tests/ExpectError.h"
#include "tests/game/ui/framework/TestScreens.h"

#include "engine/ui/canvas/Raycaster.h"

#include <gtest/gtest.h>

#include <sstream>

namespace {

String Top(Gui& gui) { return gui.TopScreen() ? gui.TopScreen()->ClassName() : String("-"); }

void Do(Gui& gui, const std::string& step) {
    static const std::map<std::string, std::function<void(Gui&)>> steps = {
        {"A", [](Gui& g) { g.Show<PageA>(); }},
        {"B", [](Gui& g) { g.Show<PageB>(); }},
        {"C", [](Gui& g) { g.Show<PageC>(); }},
        {"main", [](Gui& g) { g.Show<MainMenuScreen>(); }},
        {"map", [](Gui& g) { g.Show<FixtureListScreen>(); }},
        {"battle", [](Gui& g) { g.Show<PageC>(GuiScreenType::InBattleScreen); }},
        {"own", [](Gui& g) { g.Show<OwnBack>(); }},
        {"dialog", [](Gui& g) { g.Show<TestDialog>(GuiScreenType::Dialog); }},
        {"missing", [](Gui& g) { g.Show<PageA>("NoSuchScreen"); }},
        {"hideB", [](Gui& g) { g.Hide<PageB>(); }},
        {"closeA", [](Gui& g) { g.Close<PageA>(); }},
        {"closeB", [](Gui& g) { g.Close<PageB>(); }},
        {"closeC", [](Gui& g) { g.Close<PageC>(); }},
        {"ignoreB", [](Gui& g) { g.Ignore<PageB>(); }},
        {"forget", [](Gui& g) { g.ClearSemiBattleScreenIfExists(); }},
        {"back", [](Gui& g) { g.GoBack(); }},
    };
    steps.at(step)(gui);
}

TEST(Gui, GoesBackUnderEveryOrderOfOpeningAndClosing) {
    ExpectError("NoSuchScreen");
    struct {
        const char* steps;
        const char *top, *previous;
    } cases[] = {
        {"back", "-", ""},
        {"A back", "PageA", ""},
        {"A B back", "PageA", ""},
        {"A B C back", "PageB", "PageA"},
        {"A B C back back back", "PageA", ""},
        {"A A B B back", "PageA", ""}, // the same one twice is one step
        {"A B A back", "PageB", "PageA"},
        {"A B main", "MainMenuScreen", ""},      // a root has nothing before it
        {"A B C closeB back", "PageB", "PageA"}, // a closed one is made anew
        {"A B closeB back", "PageA", ""},
        {"A B hideB", "-", "PageA"},
        {"A B hideB back", "PageA", ""},
        {"A B dialog back", "PageA", ""}, // dialogs are no steps
        {"A battle", "PageC", ""},        // nor are screens of a battle
        {"A ignoreB B C back", "PageA", ""},
        {"A map B map forget", "FixtureListScreen", "PageA"},
        {"A map A forget", "PageA", ""},
        {"A own back", "OwnBack", "PageA"}, // it goes back by itself
        {"A B missing", "PageB", "PageA"},
        {"A B C closeC back closeB back closeA", "-", ""}, // a purchase closes three at once
    };
    ScreensWorld world;
    for (auto& [steps, top, previous] : cases) {
        auto gui = engine::Object::Create("Gui")->Add<Gui>();
        std::istringstream words(steps);
        for (std::string step; words >> step;) Do(*gui, step);
        EXPECT_EQ(Top(*gui), top) << steps;
        EXPECT_EQ(gui->GetPreviousScreen(), previous) << steps;
    }
}

TEST(Gui, KeepsThePresentScreenWhenTheNextCannotBeLoaded) {
    ExpectError("NoSuchScreen");
    ExpectError("Cannot find screen Wrong");
    ScreensWorld world;
    auto page = world.Screens->Show<PageA>();
    engine::Templates::FromText(R"(<object name="PageB" rect="stretch"><PageA/></object>)", "Screens/Wrong");
    TestScreen::Heard.clear();
    EXPECT_FALSE(world.Screens->Show<PageB>("NoSuchScreen"));
    EXPECT_FALSE(world.Screens->Show<PageB>("Wrong")); // has no such component
    EXPECT_TRUE(page->Owner().IsActive());
    EXPECT_TRUE(TestScreen::Heard.empty());
}

TEST(Gui, TellsScreensAndReusesHiddenOnes) {
    ScreensWorld world;
    Gui& gui = *world.Screens;
    auto first = gui.Show<PageA>();
    gui.Show<PageB>(GuiScreenType::Screen, true);
    gui.Show<PageB>(); // there already: nothing happens
    EXPECT_EQ(gui.Show<PageA>(), first);
    gui.Close<PageA>();
    using enum ScreenEvent;
    EXPECT_EQ(TestScreen::Heard, (std::vector{Show, HidePreload, ShowPreload, Hide, Show, Close}));
    world.App.Frames();
    EXPECT_FALSE(first);

    auto overlay = gui.Show<TestOverlay>(GuiScreenType::Overlay);
    EXPECT_EQ(gui.Show<TestOverlay>(GuiScreenType::Overlay), overlay); // only one of its kind
    EXPECT_EQ(gui.TopOverlay(), overlay);
}

TEST(Gui, NewestDialogLiesAboveTheBackground) {
    ScreensWorld world;
    Gui& gui = *world.Screens;
    const engine::Object& background = gui.PopUpBackgroundInstance()->Owner();
    auto hit = [&] { // whose element takes a press in the middle
        world.App.Frames();
        return engine::Raycaster::HitAt({640, 360})->Owner().Name();
    };
    gui.Show<TestOverlay>(GuiScreenType::Overlay);
    gui.Show<PageA>();
    EXPECT_EQ(hit(), "TestOverlay");
    auto older = gui.Show<TestDialog>(GuiScreenType::Dialog), newer = gui.Show<TestDialog>(GuiScreenType::Dialog);
    EXPECT_NE(older, newer);
    EXPECT_EQ(gui.TopDialog(), newer);
    EXPECT_EQ(hit(), "TestDialog");
    EXPECT_EQ(older->Place().Parent(), &gui.Canvas().Place());
    EXPECT_EQ(newer->Place().Parent(), &gui.PopUpCanvas().Place());
    EXPECT_EQ(background.Place().SiblingIndex(), gui.Canvas().Place().ChildCount() - 1);
    gui.Show<TestTooltip>(GuiScreenType::Tooltip);
    EXPECT_EQ(hit(), "TestTooltip");
    gui.Hide<TestTooltip>();
    gui.Close(*newer);
    EXPECT_EQ(gui.TopDialog(), older);
    EXPECT_EQ(older->Place().Parent(), &gui.PopUpCanvas().Place());
    gui.Close(*older);
    EXPECT_EQ(hit(), "TestOverlay"); // though the background still fades
    world.App.Run(0.5f);
    EXPECT_FALSE(background.IsActive());

    gui.FocusScreen<PageA>();
    EXPECT_EQ(hit(), "PageA");
    gui.ResetFocusScreen(true);
    EXPECT_EQ(hit(), "TestOverlay");
}

} // namespace
