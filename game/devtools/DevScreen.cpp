/*
 * Keeps a table of named functions that open screens. Each DevScreen object enters itself there
 * when it is constructed, which for static objects is before the window or the driver asks. The
 * window draws a button for each entry, and the driver's step finds its entry by name through
 * DevScreen::Open.
 */
#include "game/devtools/DevScreen.h"

#include "engine/debug/DebugWindows.h"
#include "engine/drive/Driver.h"
#include "game/core/Utilities.h"

#include <imgui.h>
#include <map>

namespace devScreens {

// A static inside a function is made at its first use, so entries from other source files can
// register in whatever order the static objects are constructed.
static std::map<std::string_view, void (*)()>& All() {
    static std::map<std::string_view, void (*)()> all;
    return all;
}

static void DrawWindow() {
    if (!Utilities::IsMainMenu) return ImGui::TextUnformatted("They open in the hangar.");
    // The keys are views of the C strings given to the constructor, so data() ends in a zero;
    // those strings must outlive the table, as literals do.
    for (const auto& [name, open] : All())
        if (ImGui::Button(name.data())) open();
}

static const engine::DebugWindows::BuiltIn window("Screens", &DrawWindow);

static const engine::DriveStep step("open", [](engine::DriveWords& words) {
    return [name = words.Next("a screen")](engine::Driver& driver) {
        DevScreen::Open(name);
        driver.NextFrame();
    };
});

} // namespace devScreens

// A second entry of the same name replaces the first.
DevScreen::DevScreen(const char* name, void (*open)()) { devScreens::All()[name] = open; }

void DevScreen::Open(std::string_view name) {
    auto found = devScreens::All().find(name);
    if (found == devScreens::All().end()) throw Error(fmt::format("the window \"Screens\" has no {}", name));
    found->second();
}
