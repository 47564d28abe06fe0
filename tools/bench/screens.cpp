// uses: game start
// What screens cost. `screen_open_ms`: what opening one for the first time adds to a frame, with its files, its objects
// and its first picture; every template in Screens/ is opened, and the slowest one counts. `hub_idle_ms`: a frame of
// the hub at rest, without drawing. `tree_scroll_ms`: a whole frame while the boat tree scrolls.
#include "engine/render/Screen.h"
#include "engine/templates/Templates.h"
#include "engine/ui/widgets/ScrollView.h"
#include "game/kit/framework/Gui.h"
#include "game/start/SteppedGame.h"
#include "game/ui/hangar/fleet/UiSubmarineTreeMenuController.h"

#include <chrono>
#include <map>

static double Milliseconds(const std::function<void()>& call) {
    engine::Screen::Finish(); // or the frames that still wait to be drawn would count
    auto start = std::chrono::steady_clock::now();
    call();
    engine::Screen::Finish();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

static SteppedGame::Options Veteran(engine::AppMode mode) {
    return {.as = PresetPlayer::veteran, .mode = mode, .width = 1920, .height = 1080};
}

static void OpenAll(std::map<std::string, double>& best) {
    SteppedGame game(Veteran(engine::AppMode::Offscreen));
    engine::Headless& app = game.App();
    Ref<Gui> gui = game.Get<Gui>();
    auto rest = [&] {
        engine::Screen::SkipsDrawing = true;
        app.Run(0.5f); // the background has faded
        engine::Screen::SkipsDrawing = false;
    };
    rest();
    app.Frames(5);

    for (const String& path : engine::Templates::Names("Screens")) {
        String name = path.Substring(std::string_view("Screens/").size());
        const engine::Class* screen = engine::Class::Named(name);
        if (!screen) continue; // another look of some other screen
        double before = std::min(Milliseconds([&] { app.Frames(); }), Milliseconds([&] { app.Frames(); }));
        Ref<engine::Component> shown;
        double opening = Milliseconds([&] {
            shown = gui->Show(*screen, GuiScreenType::Dialog);
            app.Frames();
        });
        if (shown) gui->Close(*shown);
        rest();
        auto [known, isNew] = best.try_emplace(name.Std(), opening - before);
        known->second = std::min(known->second, opening - before);
    }
}

static double HubIdle() {
    SteppedGame game(Veteran(engine::AppMode::Headless));
    game.App().Run(2);
    return Milliseconds([&] { game.App().Frames(1000); }) / 1000;
}

static double TreeScroll() {
    SteppedGame game(Veteran(engine::AppMode::Offscreen));
    engine::Screen::SkipsDrawing = false;
    auto tree = game.Get<Gui>()->Show<Keldrath::UiSubmarineTreeMenuController>();
    auto scroll = tree->Find<engine::ScrollView>(engine::Down);
    game.App().Run(1);
    return Milliseconds([&] {
               for (int i = 0; i < 100; i++) {
                   scroll->SetPositionX(static_cast<float>(i) / 100);
                   game.App().Frames();
               }
           }) /
           100;
}

int main() {
    Log::SetConsole(false);
    std::map<std::string, double> best;
    for (int round = 0; round < 2; round++) OpenAll(best);
    double slowest = 0;
    for (const auto& [name, time] : best) {
        fmt::print(stderr, "{} {:.1f} ms\n", name, time);
        slowest = std::max(slowest, time);
    }
    fmt::print("screen_open_ms {:.1f} ms\n", slowest);
    fmt::print("hub_idle_ms {:.3f} ms\n", HubIdle());
    fmt::print("tree_scroll_ms {:.1f} ms\n", TreeScroll());
}
