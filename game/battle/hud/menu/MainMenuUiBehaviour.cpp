/*
 * Reads the wanted state each frame, turns it into a panel id and switches the listed panels to
 * match. Since this repeats while nothing changes, a fade starts only for a panel that is about to
 * become active. The target's companions are shown along with it, even when they are listed panels
 * themselves.
 */
#include "game/battle/hud/menu/MainMenuUiBehaviour.h"

#include "base/Log.h"
#include "engine/core/Scenes.h"
#include "game/battle/hud/menu/MainMenuUiState.h"
#include "game/kit/framework/ScreenFade.h"

DATA(MainMenuUiPanel, FIELD(Panel), FIELD(AdditionPanels), FIELD(IgnoreHidding), FIELD(isMainPanel))
COMPONENT(MainMenuUiBehaviour, FIELD(PanelsList))

static std::string_view PanelIdOf(MainMenuInterfaceState state) {
    // OpenPanel returns at once for an empty id, so this state leaves the panels as they are and
    // closes none.
    if (state == MainMenuInterfaceState::Nothing) return "";
    return state == MainMenuInterfaceState::Connection ? "LoadingMain" : EnumText(state);
}

void MainMenuUiPanel::PanelState(bool state, bool force) {
    // The flag blocks showing as well as hiding unless the change is forced.
    if (IgnoreHidding && !force) return;
    Panel->SetActive(state);
    if (!state) return;
    for (const Ref<engine::Object>& companion : AdditionPanels) companion->SetActive(true);
}

void MainMenuUiBehaviour::OnCreated() { _uiStateBehaviour = engine::Scenes::Find<MainMenuUiState>(); }

void MainMenuUiBehaviour::UpdateState() {
    if (!_uiStateBehaviour) throw NullError("MainMenuUiState controller is missed");
    OpenPanel(PanelIdOf(_uiStateBehaviour->UiState()), true, _uiStateBehaviour->GetFadeoutChangeState(), false);
    _uiStateBehaviour->SetFadeoutChangeState(true); // only one switch goes without fading
}

Ref<MainMenuUiPanel> MainMenuUiBehaviour::OpenPanel(std::string_view panelId, bool closeAllOtherPanels, bool fadeOut,
                                                    bool force) {
    if (panelId.empty()) return {};
    Ref<MainMenuUiPanel> target = GetPanelById(panelId);
    // Checked before the loop, so an unknown id throws with the panels still untouched.
    if (!target) {
        Log::Info("Cant find ui panel by name: {}", panelId);
        throw NullError(Format("Currend panel by ID: {} is null", panelId).Std());
    }
    for (const Ref<MainMenuUiPanel>& panel : PanelsList) {
        if (closeAllOtherPanels && panel->GetPanelId() != panelId) {
            // A listed panel may also be a companion of the target. It is then opened here,
            // because closing it could undo what the target's own opening did.
            panel->PanelState(std::ranges::count(target->AdditionPanels, panel->Panel) > 0, force);
            continue;
        }
        // Must be read before the panel opens. Without this test the call made each frame would
        // start a new fade each time.
        bool opens = !panel->GetPanelState() && (force || !panel->IgnoreHidding);
        if (fadeOut && opens) ScreenFade::FadeOut(FADEOUTSPEED, 1, false);
        panel->OpenPanel(force);
        _currentPanel = panel;
    }
    return target;
}

void MainMenuUiBehaviour::CloseAllPanels(bool force) {
    for (const Ref<MainMenuUiPanel>& panel : PanelsList) panel->ClosePanel(force);
}

Ref<MainMenuUiPanel> MainMenuUiBehaviour::GetPanelById(std::string_view panelId) const {
    for (const Ref<MainMenuUiPanel>& panel : PanelsList)
        if (panel->GetPanelId() == panelId) return panel;
    return {};
}
