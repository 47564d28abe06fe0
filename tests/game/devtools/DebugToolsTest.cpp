/*
 * Runs the developer tools and reads back their state: the debug menu and its tabs, the GUI scale,
 * the log console with its object browser, folder lookups and the profile probe. Where a window
 * matters, an offscreen app plays a script that opens it and taps at screen points. The folder
 * test needs no app at all.
 */
#include "engine/core/Headless.h"
#include "engine/debug/DebugWindows.h"
#include "engine/render/ParticleSystem.h"
#include "engine/templates/Templates.h"
#include "engine/ui/widgets/Button.h"
#include "game/core/switches/DebugMenuController.h"
#include "game/core/switches/DebugParameters.h"
#include "game/core/switches/GUIScaler.h"
#include "game/core/switches/UiBotController.h"
#include "game/devtools/DebugProbes.h"
#include "game/devtools/DisplayFPSScript.h"
#include "game/devtools/FileUtility.h"
#include "game/devtools/ObjectsStatistic.h"
#include "game/social/profiles/ZirazadudiRiviveDiduridIrided.h"
#include "game/start/SteppedGame.h"

#include <gtest/gtest.h>

static std::string DebugTabNames() {
    std::string names;
    for (const auto& tab : DebugMenuController::Instance().Tabs()) names += tab.Name.Std() + ";";
    return names;
}

TEST(DebugMenu, KeepsTheFirstTabOfANameUntilItsOwnerGoes) {
    engine::Headless app({.mode = engine::AppMode::Offscreen, .developer = true});
    // Tabs take plain function pointers, and a lambda that captures cannot become one, so the
    // counter is static. It is set to 0 by hand because a static keeps its value if the test is
    // repeated.
    static int draws;
    draws = 0;
    void (*first)() = [] { draws++; };
    void (*second)() = [] { FAIL(); };
    DebugMenuController& menu = DebugMenuController::Instance();
    DebugParameters::Initialize();
    // The second call must not add the built-in tabs again; the list at the end of the test has
    // each of them once.
    DebugParameters::Initialize();
    EXPECT_TRUE(DebugParameters::SpawnBots);
    menu.AddMenuTab("Network", first);
    // The name is taken, so this callback is dropped and would fail the test if it were ever
    // drawn. Removing it afterwards must leave the first owner's tab alone.
    menu.AddMenuTab("Network", second);
    menu.RemoveMenuTab(second);
    Ref<engine::Object> trial = engine::Templates::FromText("<object name='Trial'><DebugMenuTest/></object>")->Copy();

    engine::DebugWindows::Show(true); // one of the trial's tabs throws
    engine::DebugWindows::Open("Debug menu");
    app.Frames(3);
    EXPECT_GT(draws, 0);
    EXPECT_TRUE(DebugTabNames().ends_with("Network;Menu Tab 1;Menu Tab 2;Menu Tab 3;Menu Tab 4;"));
    EXPECT_THROW(app.Play("window \"Debug menu\""), Error);
    // The trial's tabs have to go with it: the script that just threw now passes.
    trial->DestroyNow();
    app.Play("window \"Debug menu\"");
    menu.RemoveMenuTab(first);
    EXPECT_EQ(DebugTabNames(), "PlayerInput;Player Settings;SpawnBots;Fog;MapSelect;");
}

TEST(DebugMenu, ScalesOnlyDenseScreensAndOnlyOnce) {
    // A wish of 0 or 1.05 leaves the scale at 1, while 3 is used as it is. The second Initialize
    // must change nothing, so each pair runs in an app of its own.
    for (auto [asked, scale] : {std::pair{0.f, 1.f}, {1.05f, 1.f}, {3.f, 3.f}}) {
        engine::Headless app;
        DebugMenu::GUIScaler::Initialize(asked);
        DebugMenu::GUIScaler::Initialize(5);
        EXPECT_EQ(DebugMenu::GUIScaler::Scale(), scale);
    }
}

TEST(DebugTools, TheConsoleKeepsTheLogAndBrowsesObjects) {
    engine::Headless app({.mode = engine::AppMode::Offscreen, .developer = true});
    Ref<engine::Object> stored = engine::Templates::FromText(R"(<object name="Console"><ObjectsStatistic/>
        <DisplayFPSScript/><object name="Child"><DebugShipData Slots="A B"/></object></object>)");
    // Both copies carry an ObjectsStatistic. The first becomes the instance, and the second is
    // expected to be gone after the frames below.
    Ref<engine::Object> first = stored->Copy(), second = stored->Copy();
    Ref<ObjectsStatistic> console = ObjectsStatistic::instance;
    Log::Info("Ping");
    app.Frames(2);
    ObjectsStatistic::Log("Pong");
    EXPECT_FALSE(second);
    EXPECT_TRUE(std::ranges::any_of(console->Messages(), [](const String& one) { return one.Contains("Ping\r\n"); }));
    EXPECT_EQ(console->Messages().back(), "Pong");
    // Two frames are too few for a measurement, so the display still holds 0; after the full
    // second at the end it shows about 31.
    EXPECT_EQ(first->Find<DisplayFPSScript>()->LastFps(), 0);

    // The taps are fixed screen points, so moving the window's buttons or rows means new numbers
    // here.
    app.Play("window \"Objects statistic\"\ntap at 69,874");
    EXPECT_EQ(console->mode, ObjectsStatistic::Mode::Console);
    app.Play("tap at 306,874\nadvance 0.1\ntap at 45,833\ntap at 237,807\nwindow \"Objects statistic\"");
    EXPECT_EQ(console->current, first->ChildNamed("Child")); // "Objects", the first row's arrow, the second row
    app.Run(1);
    EXPECT_NEAR(first->Find<DisplayFPSScript>()->LastFps(), 31, 1);
}

TEST(DebugTools, FindsResourceFoldersWithinEachOther) {
    engine::TemporaryFolder folder;
    std::filesystem::path root = folder.Path();
    std::filesystem::create_directories(root / "a/Resources/Resources");
    std::filesystem::create_directories(root / "resources");
    // A folder inside a match is searched as well and follows its parent in the list. The
    // lower-case "resources" does not count.
    EXPECT_EQ(FileUtility::GetResourcesDirectories(root),
              (std::vector{root / "a/Resources", root / "a/Resources/Resources"}));
    EXPECT_EQ(FileUtility::AssetsRelativePath(root / "a", root), "Assets/a");
    EXPECT_THROW(FileUtility::AssetsRelativePath("/elsewhere", root), std::invalid_argument);
}

TEST(DebugTools, ProfilesThatArriveAreLogged) {
    SteppedGame game;
    engine::Object::Create("Probe")->Add<Keldrath::DebugDrawPlayerProfile>();
    game.App().Frames();
    auto profile = New<DerozuvuzuVudoviDazirev>(ServerShared::PlayerProfile::ProfileDTO{.IntStats = {{"Probed", 1}}});
    std::atomic<int> lines = 0;
    int sink = Log::AddSink([&](LogKind, const String& text, const String&) { lines += text.Contains("Probed"); });
    // The failed delivery must log nothing. The successful one holds the same profile twice and
    // logs both, which makes 2 lines.
    for (bool success : {false, true})
        game.Get<ZirazadudiRiviveDiduridIrided>()->OnPlayerProfilesReceived(success, {profile, profile});
    Log::RemoveSink(sink);
    EXPECT_EQ(lines, 2);
}
