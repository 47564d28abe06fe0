// The top-level panels of the battle's interface, of which at most one is open: "Player", "UIObserver", "Loading",
// "Clean". It sits on the root of the template "IngameCanvas"; participants and game modes switch the panels by name.
#pragma once

#include "game/battle/hud/HudParts.h"

class UIGamePanel {
public:
    Ref<engine::Object> panelGameObject;
    bool present = false; // it is the open one

    const String& PanelName() const { return panelGameObject->Name(); }
    const Ref<engine::ShaderValue>& ShaderInterpolator(); // plays when the panel opens; may be none
    void StatePanel(bool state);

private:
    Ref<engine::ShaderValue> _shaderInterpolator;
};

class UIPanelsBehaviour : public engine::Behaviour {
public:
    static inline Ref<UIPanelsBehaviour> Instance;

    Ref<UIGamePanel> GetPanel(const String& panelName) const; // or none
    Ref<UIGamePanel> OpenPanel(const String& panelName);      // closes all others, also for an unknown name
    void DisableAllPanels();
    Ref<engine::Canvas> Canvas() const;

protected:
    void OnCreated() override;

private:
    std::vector<Ref<UIGamePanel>> _panelList;
};
