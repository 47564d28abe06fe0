// uses: game start
// What screens cost. `screen_open_ms`: what opening one for the first time adds to a frame, with its files, its objects
// and its first picture; every template in Screens/ is opened, and the slowest one counts. `hub_idle_ms`: a frame of
// the hub at rest, without drawing. `tree_scroll_ms`: a whole frame while the boat tree scrolls.
#include "engine/core/Headless.h"
#include "engine/render/Screen.h"
#include "engine/render/Sprite.h"
#include "engine/templates/Templates.h"
#include "engine/ui/widgets/ScrollView.h"
#include "game/core/Services.h"
#include "game/services/VelkarisConfig.h"
#include "game/start/TaskInitDependencyInjection.h"
#include "game/ui/framework/Gui.h"
#include "game/ui/hangar/fleet/UiSubmarineTreeMenuController.h"
#include "game/ui/hangar/hub/UiBoatMenuController.h"
#include "game/ui/hangar/hub/UiMainScreenController.h"
#include "sharedlogic/engine/DefaultStateFactory.h"
#include "sharedlogic/engine/SharedLogicCore.h"

#include <chrono>
#include <map>

static double Milliseconds(const std::function<void()>& call) {
    engine::Screen::Finish(); // or the frames that still wait to be drawn would count
    auto start = std::chrono::steady_clock::now();
    call();
    engine::Screen::Finish();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

static Ref<Gui> StartPlayer() {
    New<Keldrath::TaskInitDependencyInjection>()->Run();
    Container& container = ContainerHolder::Get();
    container.Resolve<VelkarisConfig>()->UseLocalState = true;
    auto player =
        New<SharedLogicCore>(DefaultStateFactory::MakeDefaultState(Guid::NewGuid()), container.Resolve<Definitions>());
    core::UseSharedLogic(container, player);
    return container.Resolve<Gui>();
}

static void OpenAll(std::map<std::string, double>& best) {
    engine::Headless app(1920, 1080, engine::AppMode::Offscreen);
    Ref<Gui> gui = StartPlayer();
    // Letters, the skin and the loading screen's picture are there long before the first screen opens.
    engine::Sprite::WarmUp(); // as the hangar does
    Ref<engine::Object> skin = engine::Templates::Load("demo/Widgets")->Copy({.parent = &gui->Canvas().Owner()});
    engine::Templates::Load("start/Picture")->Copy({.parent = skin});
    app.Frames(5);
    skin->Destroy();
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
        engine::Screen::SkipsDrawing = true;
        app.Run(0.5f); // the background has faded
        engine::Screen::SkipsDrawing = false;
        auto [known, isNew] = best.try_emplace(name.Std(), opening - before);
        known->second = std::min(known->second, opening - before);
    }
}

static double HubIdle() {
    engine::Headless app(1920, 1080);
    Ref<Gui> gui = StartPlayer();
    gui->Show<Keldrath::UiBoatMenuController>();
    gui->Show<Keldrath::UiMainScreenController>(GuiScreenType::Overlay);
    app.Run(2);
    return Milliseconds([&] { app.Frames(1000); }) / 1000;
}

static double TreeScroll() {
    engine::Headless app(1920, 1080, engine::AppMode::Offscreen);
    auto scroll =
        StartPlayer()->Show<Keldrath::UiSubmarineTreeMenuController>()->Find<engine::ScrollView>(engine::Down);
    app.Run(1);
    return Milliseconds([&] {
               for (int i = 0; i < 100; i++) {
                   scroll->SetPositionX(static_cast<float>(i) / 100);
                   app.Frames();
               }
           }) /
           100;
}

int main() {
    Log::SetConsole(false);
    std::map<std::string, double> best;
    for (int round = 0; round < 3; round++) OpenAll(best);
    double slowest = 0;
    for (const auto& [name, time] : best) {
        fmt::print(stderr, "{} {:.1f} ms\n", name, time);
        slowest = std::max(slowest, time);
    }
    fmt::print("screen_open_ms {:.1f} ms\n", slowest);
    fmt::print("hub_idle_ms {:.3f} ms\n", HubIdle());
    fmt::print("tree_scroll_ms {:.1f} ms\n", TreeScroll());
}
