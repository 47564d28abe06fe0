/*
 * Panels are found by the name of their object. OpenPanel closes all of them before it opens the
 * one asked for, which is what keeps two from being open together.
 */
#include "game/battle/hud/frame/UIPanelsBehaviour.h"

#include "engine/ui/canvas/Canvas.h"
#include "engine/ui/widgets/ShaderValue.h"

DATA(UIGamePanel, FIELD(panelGameObject))
COMPONENT(UIPanelsBehaviour, FIELD(_panelList))

const Ref<engine::ShaderValue>& UIGamePanel::ShaderInterpolator() {
    // Looked up at first use and kept; while none is found, each call looks again.
    if (!_shaderInterpolator) _shaderInterpolator = panelGameObject->Find<engine::ShaderValue>();
    return _shaderInterpolator;
}

void UIGamePanel::StatePanel(bool state) {
    if (!panelGameObject) return;
    panelGameObject->SetActive(state);
    // Played only after the object is active. The call in the condition has filled the field that
    // is used here.
    if (state && ShaderInterpolator()) _shaderInterpolator->Play();
    present = state;
}

void UIPanelsBehaviour::OnCreated() { BecomeInstance(Instance, *this); }

Ref<UIGamePanel> UIPanelsBehaviour::GetPanel(const String& panelName) const {
    for (const Ref<UIGamePanel>& panel : _panelList)
        if (panel->panelGameObject && panel->PanelName() == panelName) return panel;
    return {};
}

Ref<UIGamePanel> UIPanelsBehaviour::OpenPanel(const String& panelName) {
    // A panel that is already open is switched off and on again, and its shader value plays anew.
    DisableAllPanels();
    Ref<UIGamePanel> panel = GetPanel(panelName);
    if (panel) panel->StatePanel(true);
    return panel;
}

void UIPanelsBehaviour::DisableAllPanels() {
    for (const Ref<UIGamePanel>& panel : _panelList) panel->StatePanel(false);
}

Ref<engine::Canvas> UIPanelsBehaviour::Canvas() const { return Find<engine::Canvas>(engine::Up); }
