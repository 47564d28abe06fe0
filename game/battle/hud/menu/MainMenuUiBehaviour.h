// Shows the one panel of the older main menu that MainMenuUiState asks for, with its companions, and hides the others.
#pragma once

#include "engine/core/Behaviour.h"

class MainMenuUiState;

struct MainMenuUiPanel {
    Ref<engine::Object> Panel;                       // its name is the panel's id
    std::vector<Ref<engine::Object>> AdditionPanels; // shown with it
    bool IgnoreHidding = false;                      // only a forced change touches it
    bool isMainPanel = false;

    const String& GetPanelId() const { return Panel->Name(); }
    bool GetPanelState() const { return Panel->IsActive(); }
    bool IsMainPanel() const { return isMainPanel; }
    void PanelState(bool state, bool force);
    void OpenPanel(bool force) { PanelState(true, force); }
    void ClosePanel(bool force) { PanelState(false, force); } // its companions stay as they are
};

class MainMenuUiBehaviour : public engine::Behaviour {
public:
    static constexpr float FADEOUTSPEED = 1;
    std::vector<Ref<MainMenuUiPanel>> PanelsList;

    // Throws for an id that no panel has; an empty id opens nothing.
    Ref<MainMenuUiPanel> OpenPanel(std::string_view panelId, bool closeAllOtherPanels, bool fadeOut, bool force);
    void CloseAllPanels(bool force);
    Ref<MainMenuUiPanel> GetPanelById(std::string_view panelId) const;
    const Ref<MainMenuUiPanel>& GetCurrentPanel() const { return _currentPanel; }
    void UpdateState();

protected:
    void OnCreated() override;
    void OnFrame() override { UpdateState(); }

private:
    Ref<MainMenuUiPanel> _currentPanel;
    Ref<MainMenuUiState> _uiStateBehaviour;
};
