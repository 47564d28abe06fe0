/*
 * Offers the same list of modes in an ImGui combo and in a drop-down, and sends either choice
 * through SelectMode, which stores it in the static mode and raises onModeSelected.
 */
#include "game/ui/modes/PeriodicEventsDebugging.h"

#include "engine/core/Frame.h"
#include "engine/debug/DebugWindows.h"
#include "engine/ui/widgets/DropDown.h"

#include <imgui.h>

COMPONENT(PeriodicEventsDebugging, FIELD(dropdown))

static void DrawEventsWindow() {
    const auto& labels = PeriodicEventsDebugging::modesToLabels;
    int chosen = static_cast<int>(PeriodicEventsDebugging::mode);
    if (ImGui::Combo("Running", &chosen, labels.data(), static_cast<int>(labels.size())))
        PeriodicEventsDebugging::SelectMode(chosen);
}

static const engine::DebugWindows::BuiltIn eventsWindow("Events", &DrawEventsWindow);
static const engine::AppPart forcedEventPart("forced event", nullptr, [] { PeriodicEventsDebugging::mode = {}; });

void PeriodicEventsDebugging::OnCreated() {
    dropdown->Clear();
    for (const char* label : modesToLabels) dropdown->Add(label);
    // Set before subscribing, so that showing the current mode does not count as a choice.
    dropdown->SetValue(static_cast<int>(mode));
    dropdown->OnChange.Subscribe(this, [](int index) { SelectMode(index); });
}

// The index must be 0 to 4: 2 is Force2, and ActiveEventId then reads entry 2 of modesToEventId.
void PeriodicEventsDebugging::SelectMode(int index) {
    mode = static_cast<Modes>(index);
    onModeSelected();
}
