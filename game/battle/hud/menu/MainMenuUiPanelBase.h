// Base of the older main menu's panels, which hear the back key.
#pragma once

#include "engine/core/Behaviour.h"

class MainMenuUiBehaviour;
class MainMenuUiState;

class MainMenuUiPanelBase : public engine::Behaviour {
public:
    const Ref<MainMenuUiBehaviour>& MainMenuUi();
    virtual void OnTryReturnByEscape();
    virtual void ReturnBack() {}

protected:
    void OnLateFrame() override;

private:
    Ref<MainMenuUiBehaviour> _manuController;
};

// A panel that leads back to the main menu, with a fade.
class MainMenuUiSubPanel : public MainMenuUiPanelBase {
public:
    void OnTryReturnByEscape() override;
    void ReturnBack() override;

protected:
    void OnCreated() override;

    Ref<MainMenuUiState> _uiStateBehaviour;
};

class MainMenuUiSettingsBehaviour : public MainMenuUiSubPanel {};
