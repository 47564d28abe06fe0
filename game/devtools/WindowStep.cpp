// The driver's steps for debug windows, in a run that draws and has `--dev`. They fail when a window or a tab throws.
//
//     window "NAME"      shows that one alone, and leaves it open
//     window all         shows each in turn, and saves its picture as "window NAME.png"
#include "engine/core/App.h"
#include "engine/debug/DebugWindows.h"
#include "engine/drive/Driver.h"
#include "game/core/switches/DebugMenuController.h"

namespace windowStep {

using engine::DebugWindows;

static void ShowAlone(engine::Driver& driver, const String& name) {
    if (!DebugWindows::Available() || !engine::App::Draws()) throw Error("debug windows need --dev, and drawing");
    for (const String& window : DebugWindows::Names()) DebugWindows::Open(window, window == name);
    DebugWindows::Show(true);
    for (int frame = 0; frame < 2; frame++) driver.NextFrame(); // a new window measures itself first
    String failure = DebugWindows::FailureOf(name);
    if (failure.IsNull() && name == DebugMenuController::WindowName)
        failure = DebugMenuController::Instance().Failure();
    if (!failure.IsNull()) throw Error(fmt::format("{}: {}", name, failure));
}

static void ShowAll(engine::Driver& driver) {
    for (const String& name : DebugWindows::Names()) {
        ShowAlone(driver, name);
        driver.Shot(fmt::format("window {}.png", name));
    }
    DebugWindows::Show(false);
}

static const engine::DriveStep step("window", [](engine::DriveWords& words) -> std::function<void(engine::Driver&)> {
    if (words.Take("all")) return &ShowAll;
    return [name = words.Quoted()](engine::Driver& driver) { ShowAlone(driver, name); };
});

} // namespace windowStep
