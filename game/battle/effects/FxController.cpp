/*
 * Restores the light's intensity on enabling, then lowers it evenly to zero: 2 at a fade speed of
 * 4 lasts half a second.
 */
#include "game/battle/effects/FxController.h"

#include "engine/core/Time.h"
#include "engine/render/Atmosphere.h"

COMPONENT(FxController, FIELD(FadeSpeed, "fadeSpeed"))

void FxController::OnCreated() {
    _currLight = Find<engine::Light>();
    // Taken at creation, before any fading, so reuse starts from the full value.
    if (_currLight) _fullIntensity = _currLight->intensity;
}

void FxController::OnEnabled() {
    if (_currLight) _currLight->intensity = _fullIntensity;
}

// A dark lamp makes room for another among the few that count.
void FxController::OnFrame() {
    if (!_currLight) return;
    _currLight->intensity = std::max(0.f, _currLight->intensity - FadeSpeed * engine::Time::Delta);
    _currLight->SetEnabled(_currLight->intensity > 0);
}
