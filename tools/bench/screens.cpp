// uses: game start
// What opening a screen for the first time adds to a frame: its files, its objects, its first picture. Every template
// in Screens/ is opened; the slowest one counts. With an argument only the screens whose names begin so.
#include "engine/core/Headless.h"
#include "engine/templates/Templates.h"
#include "game/core/Services.h"
#include "game/services/VelkarisConfig.h"
#include "game/sharedlogic/engine/DefaultStateFactory.h"
#include "game/sharedlogic/engine/SharedLogicCore.h"
#include "game/start/TaskInitDependencyInjection.h"
#include "game/ui/framework/Gui.h"

#include <chrono>
#include <map>

static double Milliseconds(const std::function<void()>& call) {
    auto start = std::chrono::steady_clock::now();
    call();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

static void OpenAll(std::string_view prefix, std::map<std::string, double>& best) {
    engine::Headless app(1920, 1080, engine::AppMode::Offscreen);
    New<Keldrath::TaskInitDependencyInjection>()->Run();
    Container& container = ContainerHolder::Get();
    container.Resolve<VelkarisConfig>()->UseLocalState = true;
    auto player =
        New<SharedLogicCore>(DefaultStateFactory::MakeDefaultState(Guid::NewGuid()), container.Resolve<Definitions>());
    core::UseSharedLogic(container, player);
    auto gui = container.Resolve<Gui>();
    // Letters and the skin's pictures are there long before the first screen opens.
    Ref<engine::Object> skin = engine::Templates::Load("demo/Widgets")->Copy({.parent = &gui->Canvas().Owner()});
    app.Frames(5);
    skin->Destroy();
    app.Frames(5);

    for (const String& path : engine::Templates::Names("Screens")) {
        String name = path.Substring(std::string_view("Screens/").size());
        const engine::Class* screen = engine::Class::Named(name);
        if (!screen || !name.StartsWith(prefix)) continue; // another look of some other screen
        double before = std::min(Milliseconds([&] { app.Frames(); }), Milliseconds([&] { app.Frames(); }));
        Ref<engine::Component> shown;
        double opening = Milliseconds([&] {
            shown = gui->Show(*screen, GuiScreenType::Dialog);
            app.Frames();
        });
        if (shown) gui->Close(*shown);
        app.Run(0.5f); // the background has faded
        auto [known, isNew] = best.try_emplace(name.Std(), opening - before);
        known->second = std::min(known->second, opening - before);
    }
}

int main(int count, char** arguments) {
    Log::SetConsole(false);
    std::map<std::string, double> best;
    for (int round = 0; round < 3; round++) OpenAll(count > 1 ? arguments[1] : "", best);
    std::pair<std::string, double> slowest;
    for (const auto& one : best) {
        fmt::print(stderr, "{} {:.1f} ms\n", one.first, one.second);
        if (one.second > slowest.second) slowest = one;
    }
    fmt::print("screen_open_ms {:.1f} ms ({})\n", slowest.second, slowest.first);
}
