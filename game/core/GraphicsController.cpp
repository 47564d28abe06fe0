/*
 * Translates a quality level into the engine's render settings by a table with one row for each
 * level. The level is remembered in `GameSettings`, the frame limit in the preferences.
 * `ApplyGraphicSettings` puts both into force, so one call at the start is enough.
 */
#include "game/core/GraphicsController.h"

#include "engine/core/Time.h"
#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"
#include "engine/render/Screen.h"
#include "engine/render/Shader.h"
#include "game/core/GameSettings.h"

using engine::Quality;

namespace {
struct QualityRow {
    int shaderDetail;
    float cameraScale, screenScale;
    bool caustics;
    WaterQualityLevel water;
};
// The index is the level. The clamp below follows the number of rows, but `GameSettings` has its
// own list of allowed levels: a fifth row needs a 4 there too, or `Apply` refuses to remember it.
constexpr QualityRow QualityRows[] = {
    {150, 0.45f, 0.65f, false, WaterQualityLevel::Medium},
    {300, 0.65f, 0.75f, true, WaterQualityLevel::High},
    {400, 0.85f, 0.9f, true, WaterQualityLevel::High},
    {400, 1, 1, true, WaterQualityLevel::High},
};
constexpr const char* FpsLimitKey = "FPSLimit";
} // namespace

void GraphicsController::ApplyGraphicSettings(int level) {
    // Must come before the look-up, which has no check of its own: -1 becomes 0, and 7 becomes 3.
    level = std::clamp(level, 0, static_cast<int>(std::size(QualityRows)) - 1);
    const QualityRow& row = QualityRows[level];
    GameSettings::Settings().QualityLevel.Apply(level);
    Quality::Level = level;
    Quality::ShaderDetail = row.shaderDetail;
    Quality::CameraScale = row.cameraScale;
    Quality::ScreenScale = row.screenScale;
    Quality::ShadowFit = 0; // close
    engine::Shader::SetKeyword("ENABLE_VIEWSPACE_CAUSTICS", row.caustics);
    _waterQuality = row.water;
    // At the very first start. The limit spares a phone's battery.
    if (!engine::Device::IsMobile && !engine::Preferences::Has(FpsLimitKey)) return SetFPSLimit(false);
    // Also stores what it reads: on a phone without a stored choice the default of 1 is written,
    // and the limit is 30.
    SetFPSLimit(FPSLimitEnabled());
}

bool GraphicsController::FPSLimitEnabled() const { return engine::Preferences::Int(FpsLimitKey, 1) == 1; }

void GraphicsController::SetFPSLimit(bool enabled) {
    engine::Preferences::SetInt(FpsLimitKey, enabled ? 1 : 0);
    engine::Time::TargetRate = enabled ? 30 : -1;
}
