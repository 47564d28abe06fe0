// The guard mission's panel: how near the next waves are, and how the guarded ship holds.
#pragma once

#include "game/battle/hud/modes/SpecialShipPanel.h"
#include "game/kit/widgets/SpritesDatabase.h"

class WaveBasedGameMode;
namespace engine {
class Image;
}
namespace Keldrath {
class LocalizeTextmeshProUGUI;
}

class UIWaveBasedGameModePanel : public SpecialShipPanel {
public:
    void Init(const Ref<WaveBasedGameMode>& mode); // only the first call counts

protected:
    void OnFrame() override;

private:
    void PlaceMarkers();
    void UpdateWavesProgress();
    void ConnectShip();
    void ShowHealth();

    Ref<engine::Slider> _targetShipHealth;
    Ref<Keldrath::LocalizeTextmeshProUGUI> _goal;
    List<Ref<engine::Slider>> _pointsSliders; // each one's handle marks a wave
    List<Ref<engine::Image>> _pointSliderImages;
    Ref<WaveBasedGameMode> _waveBasedGameMode;
    Ref<FireableBase> _fireable;
    bool _initialized = false, _shipConnected = false, _wavesSet = false;
    float _wavesProgressNormalizationValue = 1; // the last wave ends the bar
    float _shownProgress = 0;                   // goes on past the end of the bar
    Service<SpritesDatabase> _spritesDatabase;
};
