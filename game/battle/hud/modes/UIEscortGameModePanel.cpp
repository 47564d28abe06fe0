/*
 * Stays hidden until the mode is SP_ESCORT and a path follower exists, then shows the route and
 * moves the slider along it. The hull is looked up in each frame until it is found, and its health
 * shown from the next frame on. One warning is chosen per frame, with low health ahead of standing
 * still.
 */
#include "game/battle/hud/modes/UIEscortGameModePanel.h"

#include "engine/core/Time.h"
#include "engine/motion/PathFollower.h"
#include "engine/ui/widgets/Slider.h"
#include "game/battle/match/GameMode.h"
#include "game/battle/vessels/FireableBase.h"

COMPONENT(UIEscortGameModePanel, BASE(SpecialShipPanel), FIELD(_fatherSHipHealth), FIELD(_escortPointsSliders))

void UIEscortGameModePanel::OnFrame() {
    if (!_splineFollower) {
        _slider->Owner().SetActive(false);
        if (GameMode::GetCurrentMode() == RoundType::SP_ESCORT) _splineFollower = engine::PathFollower::Instance();
        return;
    }
    if (!_slider->Owner().IsActive()) ShowRoute();
    if (_fireable)
        _fatherSHipHealth->SetValue(_fireable->CurrHPNormalized);
    else
        _fireable = FindSpecialShipsHull();
    UpdateWarning();
    // Stored after UpdateWarning, which compares it with the present progress; stored earlier, the
    // two would be equal in every frame and a moving ship would seem to stand.
    _slider->SetValue(_lastPosition = _splineFollower->Progress());
}

void UIEscortGameModePanel::ShowRoute() {
    _slider->Owner().SetActive(true);
    const auto& waves = _splineFollower->Triggers();
    // Bounded by both counts: with five waves and three markers, the last two waves get none.
    for (int i = 0; i < std::min<int64_t>(std::ssize(waves), _escortPointsSliders.Count()); ++i) {
        _escortPointsSliders[i]->Owner().SetActive(true);
        _escortPointsSliders[i]->SetValue(waves[static_cast<size_t>(i)].position);
    }
}

void UIEscortGameModePanel::UpdateWarning() {
    constexpr float Patience = 1.5f; // seconds
    if (_fatherSHipHealth->Value() <= LowHealth) return ShowWarning("hud_escort_ship_low");
    // One that is not there yet has not stopped.
    bool stands = _fireable && _splineFollower->Progress() == _lastPosition;
    // A single frame of movement starts the count again from 0.
    _stopTime = stands ? _stopTime + engine::Time::Delta : 0;
    ShowWarning(_stopTime > Patience ? "hud_escort_ship_stoped" : nullptr);
}
