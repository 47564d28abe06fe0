/*
 * Picks one font scale from the screen's density and keeps it until the application part resets
 * it.
 */
#include "game/core/switches/GUIScaler.h"

#include "engine/core/Frame.h"
#include "engine/platform/Device.h"

#include <imgui/imgui.h>
#include <optional>

namespace DebugMenu {

static std::optional<float> guiScale;
static const engine::AppPart scalerPart("debug menu's scale", nullptr, [] { guiScale.reset(); });

float GUIScaler::Scale() { return guiScale.value_or(1); }

void GUIScaler::Initialize(float scale) {
    // 170 dots per inch give 1.0625, which is below 1.1 and becomes 1; 320 give 2.
    if (!guiScale) guiScale = scale < 1.1f ? 1 : scale;
}

void GUIScaler::Initialize() { Initialize(engine::Device::Dpi / BASE_SCALE); }

void GUIScaler::Begin() {
    Initialize();
    ImGui::SetWindowFontScale(Scale());
}

void GUIScaler::End() { ImGui::SetWindowFontScale(1); }

} // namespace DebugMenu
