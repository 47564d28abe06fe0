// The panel of skirmishes and boss fights: a sign for each wave that is still to come after the first, and a bar that
// fills until the next one. When a wave comes, the bar runs on for a moment before it begins anew.
#pragma once

#include "engine/core/Behaviour.h"

class UIElementSkirmishWaveIcon;
class WaveBasedGameMode;
namespace engine {
class Image;
}
namespace Keldrath {
class LocalizeTextmeshProUGUI;
}

class UISkirmishGameModePanel : public engine::Behaviour {
public:
    static constexpr float SLIDER_CLAMP_TIME = 1.5f;                                // seconds
    static constexpr float SLIDER_MAX_DELTA = 0.11f, SLIDER_MAX_DELTA_SKIP = 0.35f; // of the fill, a second

    void Init(const Ref<WaveBasedGameMode>& mode); // only the first call counts

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    void PlaceWaves();
    void UpdateProgress();
    void FillTowardsNextWave();
    void ColourWaves() const;
    int WaveCount() const;
    float PercentOf(int wave) const; // 0 before the first

    List<Ref<UIElementSkirmishWaveIcon>> _waveElements; // all below the root, unless the template lists them
    Ref<engine::Object> _wavesElementsRoot;
    Ref<engine::Image> _currentWaveSlider;
    Ref<Keldrath::LocalizeTextmeshProUGUI> _goal, _nextWave; // what to do; what the bar counts
    Ref<WaveBasedGameMode> _waveBasedGameMode;
    bool _initialized = false, _wavesSet = false, _isLastWave = false;
    float _totalProgress = 0;
    int _currentWave = -1; // among the signs
    float _sliderClampTimer = 0;
    float _totalNormalizedSpeed = 1; // of the mission's progress, a second
};
