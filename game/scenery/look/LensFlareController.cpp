/*
 * Switches the flare layer by the applied graphics level, at the start and again whenever that
 * setting is applied.
 */
#include "game/scenery/look/LensFlareController.h"

#include "game/core/GameSettings.h"

COMPONENT(LensFlareController)

bool LensFlareController::LensFlaresEnabled() { return GameSettings::Settings().GraphicsLevel.AppliedValue() > 0; }

void LensFlareController::OnStarted() {
    // Comes first, because ApplySettings uses the layer unchecked.
    _FlareLayer = Find<engine::FlareLayer>();
    GameSettings::Settings().GraphicsLevel.OnSettingApplied.Subscribe(this, &LensFlareController::ApplySettings);
    ApplySettings();
}
