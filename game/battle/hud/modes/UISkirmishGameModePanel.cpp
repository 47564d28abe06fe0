/*
 * Drives the bar and the wave signs from the mode's reported progress. After Init hands over the
 * mode, OnFrame waits until it has waves, places the signs once, and updates them from then on.
 * The bar either runs on after a new wave, stands full in the last one, or fills towards the next.
 * The current wave, the timer and the bar's own fill carry this from frame to frame.
 */
#include "game/battle/hud/modes/UISkirmishGameModePanel.h"

#include "engine/core/Time.h"
#include "engine/maths/Maths.h"
#include "engine/ui/widgets/Image.h"
#include "game/battle/hud/modes/UIElementSkirmishWaveIcon.h"
#include "game/battle/modes/missions/WaveBasedGameMode.h"
#include "game/core/Utilities.h"
#include "game/kit/widgets/LocalizeTextmeshProUGUI.h"

COMPONENT(UISkirmishGameModePanel, FIELD(_waveElements), FIELD(_wavesElementsRoot), FIELD(_currentWaveSlider),
          FIELD(_goal), FIELD(_nextWave))

void UISkirmishGameModePanel::Init(const Ref<WaveBasedGameMode>& mode) {
    if (std::exchange(_initialized, true)) return;
    _waveBasedGameMode = mode;
    _currentWaveSlider->Owner().SetActive(false);
    _wavesElementsRoot->SetActive(false);
    if (Utilities::GetRoundType() == S::RoundType::SP_BOSSFIGHT) _goal->SetKey("hud_goal_flagship");
}

void UISkirmishGameModePanel::OnStarted() {
    if (_waveElements.IsEmpty())
        _waveElements.AddRange(_wavesElementsRoot->All<UIElementSkirmishWaveIcon>(engine::Down, engine::AlsoInactive));
}

int UISkirmishGameModePanel::WaveCount() const { return static_cast<int>(_waveBasedGameMode->WavesProgress().size()); }

float UISkirmishGameModePanel::PercentOf(int wave) const {
    return wave < 0 ? 0 : _waveBasedGameMode->WavesProgress()[static_cast<size_t>(wave)].Percent;
}

void UISkirmishGameModePanel::OnFrame() {
    if (!_waveBasedGameMode || WaveCount() == 0) return;
    if (!std::exchange(_wavesSet, true)) PlaceWaves();
    UpdateProgress();
}

void UISkirmishGameModePanel::PlaceWaves() {
    _wavesElementsRoot->SetActive(true);
    _currentWaveSlider->Owner().SetActive(true);
    _currentWaveSlider->SetFill(0);
    _currentWaveSlider->SetColour({1, 1, 1, 1});
    int matchTime = _waveBasedGameMode->MatchTime();
    // The share of the mission that passes in a second: 200 seconds give 0.005. Without a match
    // time the clock adds nothing.
    _totalNormalizedSpeed = matchTime > 0 ? 1 / static_cast<float>(matchTime) : 0;
    for (int i = 0; i < _waveElements.Count(); ++i) {
        _waveElements[i]->Owner().SetActive(i < WaveCount());
        if (i >= WaveCount()) continue;
        if (_waveBasedGameMode->WavesProgress()[static_cast<size_t>(i)].IsBoss)
            _waveElements[i]->SetBossIcon();
        else
            _waveElements[i]->SetNormalIcon();
    }
}

void UISkirmishGameModePanel::UpdateProgress() {
    _totalProgress = _waveBasedGameMode->WavesTotalProgress();
    // The mode's index 0 becomes -1, where no sign is current and PercentOf gives 0; index 1 is
    // the first sign.
    int current = _waveBasedGameMode->GetCurrentWaveIndex() - 1;
    // The exchange returns the old wave, so the timer starts only in a frame in which the wave
    // goes up.
    if (std::exchange(_currentWave, current) < current) _sliderClampTimer = SLIDER_CLAMP_TIME;
    if (_sliderClampTimer > 0) {
        _sliderClampTimer = std::max(_sliderClampTimer - engine::Time::Delta, 0.f);
        // At 0.35 a second for 1.5 seconds the bar gains about 0.52 at most: from 0.6 it reaches 1
        // and waits there, from 0.3 it gets to about 0.82. The frame that ends the timer empties
        // it.
        float runningOn =
            engine::MoveTowards(_currentWaveSlider->Fill(), 1, SLIDER_MAX_DELTA_SKIP * engine::Time::Delta);
        _currentWaveSlider->SetFill(_sliderClampTimer > 0 ? runningOn : 0);
    } else if (_currentWave >= WaveCount() - 1) {
        // This branch comes before the filling one, which reads the wave after the current and
        // would run past the end here.
        if (std::exchange(_isLastWave, true) == false) _nextWave->SetKey("hud_last_wave");
        _currentWaveSlider->SetFill(1);
    } else if (_totalProgress > 0) {
        FillTowardsNextWave();
    }
    // The signs keep their old colours while the bar runs on. The exact test works because max
    // stops the timer at 0.
    if (_sliderClampTimer == 0) ColourWaves();
}

// Never backwards, and no slower than the match's clock.
void UISkirmishGameModePanel::FillTowardsNextWave() {
    float from = PercentOf(_currentWave), to = PercentOf(_currentWave + 1), fill = _currentWaveSlider->Fill();
    // Between waves at 0.25 and 0.5, a total of 0.4 asks for a fill of 0.6, approached by at most
    // 0.11 a second.
    float reported = engine::MoveTowards(fill, engine::InverseLerp(from, to, _totalProgress),
                                         SLIDER_MAX_DELTA * engine::Time::Delta);
    // Stretches the mission's speed to this gap: 0.005 a second over a gap of 0.25 moves the bar
    // by 0.02 a second. Waves with no distance between them fill the bar, which avoids a division
    // by zero.
    float byClock = to > from ? fill + _totalNormalizedSpeed / (to - from) * engine::Time::Delta : 1;
    _currentWaveSlider->SetFill(std::max(reported, byClock));
}

void UISkirmishGameModePanel::ColourWaves() const {
    // A sign that is neither current nor behind the total keeps the faint colour that Use gave it.
    for (int i = 0; i < std::min(WaveCount(), _waveElements.Count()); ++i) {
        if (i == _currentWave)
            _waveElements[i]->SetCurrentColor();
        else if (PercentOf(i) < _totalProgress)
            _waveElements[i]->SetPassedColor();
    }
}
