// The map screen's panel of an event for one player, the convoy. Each difficulty is an event of its own, with its own
// boxes. It forbids playing with a boat of another tier, and after the end that the configuration names.
#pragma once

#include "game/ui/modes/MapEventPanelBase.h"

class RuzivevedoModule;
class VelkarisConfig;
namespace engine {
class Toggle;
}

class MainMenuUiSinglePlayerEventBehaviour : public MapEventPanelBase {
public:
    MainMenuUiSinglePlayerEventBehaviour() { _eventTypeName = "EscortEvent"; }

    void OnDifficultyCycleClicked(String eventId);
    void SetButtonChange(); // to the event of the map screen's round type and difficulty

protected:
    void OnEnabled() override { SetButtonChange(); }
    void EndEvent() override;
    String LongTimeText(TimeSpan left) const override;

private:
    void UpdateDifficulty(const String& eventId);
    void CheckTier();
    void UpdateView();
    void RestartTimer();

    // Set in the template.
    Ref<engine::Object> _progressBarGroup, _lowerPanel, _rewardChestPanel;
    Ref<engine::Object> _energyPanel; // optional
    Ref<engine::Text> _textHasClaimedAll;
    Ref<engine::Toggle> _briefingToggle;

    bool _isEventHasEnded = false;
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<VelkarisConfig> _config;
};
