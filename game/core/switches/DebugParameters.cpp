/*
 * Lets developers flip static switches and apply fog presets from tabs of the debug menu.
 * Initialize registers the tabs and loads the presets; the menu calls the drawing functions later,
 * and they write straight into the public fields. A switch takes effect when its readers next look
 * at it, while a fog button changes the engine's settings at once.
 */
#include "game/core/switches/DebugParameters.h"

#include "engine/templates/Assets.h"
#include "game/core/switches/DebugMenuController.h"

#include <imgui/imgui.h>

namespace debugTabs {

static Ref<DebugFogParameters> fogParams;

static void DrawPlayerInput() {
    constexpr const char* Modes[] = {"None", "Horizontal", "Vertical"};
    // Taken before the slider is drawn, so the text below follows a change one frame later.
    int mode = DebugParameters::BotBehaviourId;
    ImGui::Checkbox("Enable debug bot behaviour", &DebugParameters::EnableDebugBotBehaviour);
    if (!DebugParameters::EnableDebugBotBehaviour) return;
    ImGui::SetNextItemWidth(200);
    ImGui::SliderInt("##mode", &DebugParameters::BotBehaviourId, 0, 2);
    // ImGui lets a number beyond the limits be typed into a slider, so the index is checked: 5
    // shows no name.
    ImGui::Text("Bot behaviour mode: %s", mode >= 0 && mode < std::ssize(Modes) ? Modes[mode] : "");
}

static void DrawPlayerSettings() {
    ImGui::Checkbox("Enable player invincibility", &DebugParameters::EnablePlayerInvincibility);
    ImGui::Checkbox("Ignore player statuses", &DebugParameters::IgnorePlayerStatuses);
}

static void DrawSpawnBots() { ImGui::Checkbox("SpawnBots", &DebugParameters::SpawnBots); }
static void DrawMapSelect() { ImGui::Checkbox("MapSelectEnabled", &DebugParameters::MapSelectionEnabled); }

static void DrawFog() {
    int number = 0;
    // The running number, from 1, keeps the labels distinct, as ImGui tells buttons apart by them.
    for (const FogPreset& preset : fogParams->FogParams)
        if (ImGui::Button(fmt::format("fog preset#{}", ++number).c_str())) DebugParameters::SetFogPreset(preset);
}

} // namespace debugTabs

void DebugParameters::Initialize() {
    DebugMenuController& menu = DebugMenuController::Instance();
    menu.AddMenuTab("PlayerInput", &debugTabs::DrawPlayerInput);
    menu.AddMenuTab("Player Settings", &debugTabs::DrawPlayerSettings);
    menu.AddMenuTab("SpawnBots", &debugTabs::DrawSpawnBots);
    menu.AddMenuTab("Fog", &debugTabs::DrawFog);
    menu.AddMenuTab("MapSelect", &debugTabs::DrawMapSelect);
    debugTabs::fogParams = engine::Assets::Data<DebugFogParameters>("FogParams");
    SpawnBots = true;
}

void DebugParameters::SetFogPreset(const FogPreset& preset) {
    engine::Fog::Colour = preset.Color;
    // A scene without fog stays without it; the other values are stored all the same.
    if (engine::Fog::Mode != engine::FogMode::Off) engine::Fog::Mode = preset.Mode;
    engine::Fog::Start = preset.Start;
    engine::Fog::End = preset.End;
    engine::Fog::Density = preset.Density;
}

DATA(FogPreset, FIELD(Color), FIELD(Mode), FIELD(Start), FIELD(End), FIELD(Density))
DATA(DebugFogParameters, FIELD(FogParams))
