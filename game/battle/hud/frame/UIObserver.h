// The panel of a player without a boat: lives, the countdown to the next one, who sank the last one, and the controls
// to watch the others or leave. The participant opens it through UIPanelsBehaviour and starts its countdown.
#pragma once

#include "game/battle/hud/HudParts.h"

namespace Keldrath {
class UIColorButtonPrice;
}
class RuzivevedoModule;
class UIDeathInfoDisplay;
class UIElementShipLifeIcon;

class UIObserver : public engine::Behaviour {
public:
    Event<> OnEndCalled; // the player leaves the match from here

    void Show() { SetPlayerRespawnTimer(10); }
    void SetPlayerRespawnTimer(float time);
    float ticksTimer() const { return _ticksTimer; } // whole seconds of the countdown that have passed
    const Ref<UIDeathInfoDisplay>& GetDeathInfoDisplay() const { return _deathInfoDisplay; }

    // The buttons.
    void OnPaidRespawnClick();
    void OnObserver();
    void NextSpawnPoint();
    void PrevSpawnPoint();
    void ToSpawnSelection();
    void SpectatePreviousShip();
    void SpectateNextShip();
    void OnCallEnd();

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    engine::Routine FillWhenReady();
    void Fill(int lives);
    engine::Routine RespawnTimerUpdate(float time);
    void ShowWhoIsWatched();
    void ShowSpawnPoint();

    Ref<engine::CanvasGroup> _killInfoGroup, _livesCountGroup, _respawnButtonGroup, _respawnTimerGroup;
    Ref<engine::CanvasGroup> _observerOnButton, _observerGroup, _endGroup, _bgBlack;
    Ref<engine::Text> _respawnTimerText, _livesCount, _watchedName, _spawnNumber;
    Ref<engine::Object> _spawnChoice;
    Ref<engine::Image> _respawnTimerImage;
    std::vector<Ref<UIElementShipLifeIcon>> _shipLifeIcons;
    Ref<Keldrath::UIColorButtonPrice> _respawnButton;
    Ref<UIDeathInfoDisplay> _deathInfoDisplay;
    Service<RuzivevedoModule> _ruzivevedoModule;

    int livesAll = 0;      // that the match began with
    bool _isFirst = false; // `livesAll` is known
    bool _respawnPaid = false;
    float _ticksTimer = 0, _ticksTimerMax = 1;
    float _tickTimerSmooth = 0, _tickTimerSmoothRef = 0;
    LastShown<float> _secondsLeft;
    LastShown<Ref<PlayerController>> _watched;
    engine::Running _countdown;
};
