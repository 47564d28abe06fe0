// Developers' toggles under the play panel that force the round type, the map or a mission for the next start. The
// template binds each toggle's change to `Select`.
#pragma once

#include "game/ui/play/MainMenuUiPlayGamePanelBehaviour.h"

class MainMenuUiDebugSelector : public engine::Behaviour {
public:
    void Select(bool selected);

protected:
    void OnEnabled() override;

private:
    RoundType _gameMode = RoundType::NONE;
};

class MainMenuUiDebugMapSelector : public engine::Behaviour {
public:
    void Select(bool selected);

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    Ref<MainMenuUiPlayGamePanelBehaviour> _panelBehaviour; // else the one above it
    String _map = "";
};

// Always starts switched off.
class MainMenuUiDebugAddictiveSceneSelector : public engine::Behaviour {
public:
    void Select(bool selected);

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    Ref<MainMenuUiPlayGamePanelBehaviour> _panelBehaviour; // else the one above it
    String _campaignMissionId = "";
};
