/*
 * Shows the waves' progress on a scale that ends at the last wave, and the health of the guarded
 * ship. Init stores the mode and hides both sliders; OnFrame then places the markers once waves
 * exist and looks for the ship until it is found. Progress is read in every frame, but health
 * arrives through the ship's damage event.
 */
#include "game/battle/hud/modes/UIWaveBasedGameModePanel.h"

#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Slider.h"
#include "game/battle/modes/missions/WaveBasedGameMode.h"
#include "game/battle/vessels/FireableBase.h"
#include "game/core/Utilities.h"
#include "game/kit/widgets/LocalizeTextmeshProUGUI.h"

COMPONENT(UIWaveBasedGameModePanel, BASE(SpecialShipPanel), FIELD(_targetShipHealth), FIELD(_pointsSliders),
          FIELD(_goal))

void UIWaveBasedGameModePanel::Init(const Ref<WaveBasedGameMode>& mode) {
    if (std::exchange(_initialized, true)) return;
    _waveBasedGameMode = mode;
    ShowWarning(nullptr);
    _targetShipHealth->Owner().SetActive(false);
    _slider->Owner().SetActive(false);
    // Filled in the order of _pointsSliders, because the two lists are later read with the same
    // index.
    for (const Ref<engine::Slider>& marker : _pointsSliders)
        _pointSliderImages.Add(marker->Handle()->Find<engine::Image>());
}

void UIWaveBasedGameModePanel::OnFrame() {
    if (!_waveBasedGameMode) return;
    if (!_wavesSet) PlaceMarkers();
    UpdateWavesProgress();
    // A boss fight has no ship to look for.
    if (!_shipConnected && Utilities::GetRoundType() != S::RoundType::SP_BOSSFIGHT) ConnectShip();
}

void UIWaveBasedGameModePanel::PlaceMarkers() {
    const auto& waves = _waveBasedGameMode->WavesProgress();
    // Leaves _wavesSet false, so the next frame tries again; the maximum below also needs at least
    // one wave.
    if (waves.empty()) return;
    _slider->Owner().SetActive(true);
    _slider->SetValue(0);
    // Scales the largest Percent to 1: waves at 0.2, 0.5 and 0.8 give a factor of 1.25 and markers
    // at 0.25, 0.625 and 1.
    _wavesProgressNormalizationValue =
        1 / std::ranges::max(waves, {}, &WaveBasedGameMode::WaveVisualParams::Percent).Percent;
    for (int i = 0; i < std::min<int64_t>(std::ssize(waves), _pointsSliders.Count()); ++i) {
        const auto& wave = waves[static_cast<size_t>(i)];
        _pointsSliders[i]->Owner().SetActive(true);
        _pointsSliders[i]->SetValue(wave.Percent * _wavesProgressNormalizationValue);
        if (wave.IsBoss) _pointSliderImages[i]->SetSprite(_spritesDatabase->GetSprite("escort_3B"));
    }
    _wavesSet = true;
}

void UIWaveBasedGameModePanel::UpdateWavesProgress() {
    float progress = _wavesProgressNormalizationValue * _waveBasedGameMode->WavesTotalProgress();
    // Changes below a thousandth are not drawn. They are not lost, since the comparison is with
    // the value last shown and small steps add up.
    if (std::abs(progress - _shownProgress) < 0.001f) return;
    _slider->SetValue(_shownProgress = progress);
    // A marker changes its sprite once the progress is beyond it, not when the two are equal; a
    // boss's marker changes likewise.
    for (int i = 0; i < _pointsSliders.Count(); ++i)
        if (_pointsSliders[i]->Value() < progress)
            _pointSliderImages[i]->SetSprite(_spritesDatabase->GetSprite("escort_3G"));
    if (progress > 1) _goal->SetKey("hud_goal_guard_last"); // no more waves come, and the mission goes on
}

void UIWaveBasedGameModePanel::ConnectShip() {
    _fireable = FindSpecialShipsHull();
    // The ship may appear later than the panel, so _shipConnected stays false and the search is
    // repeated.
    if (!_fireable) return;
    _targetShipHealth->Owner().SetActive(true);
    _fireable->OnDamageEvent.Subscribe(this, &UIWaveBasedGameModePanel::ShowHealth);
    // Ends the search, and so keeps ShowHealth from being subscribed twice.
    _shipConnected = true;
}

void UIWaveBasedGameModePanel::ShowHealth() {
    _targetShipHealth->SetValue(_fireable->CurrHPNormalized);
    if (_fireable->CurrHPNormalized <= LowHealth) ShowWarning("hud_escort_ship_low");
}
