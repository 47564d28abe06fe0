/*
 * Passes the Escape key to a virtual method that the base only logs and a sub panel answers by
 * going back. Going back merely asks MainMenuUiState for the main menu; MainMenuUiBehaviour does
 * the switching when it next reads the state.
 */
#include "game/battle/hud/menu/MainMenuUiPanelBase.h"

#include "base/Log.h"
#include "engine/core/Scenes.h"
#include "engine/input/Input.h"
#include "game/battle/hud/menu/MainMenuUiBehaviour.h"
#include "game/battle/hud/menu/MainMenuUiState.h"

COMPONENT(MainMenuUiPanelBase, HANDLER(ReturnBack))
COMPONENT(MainMenuUiSubPanel, BASE(MainMenuUiPanelBase))
COMPONENT(MainMenuUiSettingsBehaviour, BASE(MainMenuUiSubPanel))

const Ref<MainMenuUiBehaviour>& MainMenuUiPanelBase::MainMenuUi() {
    // Looked up on first use, and again while none is found, so the result can be null.
    if (!_manuController) _manuController = engine::Scenes::Find<MainMenuUiBehaviour>();
    return _manuController;
}

// The exit question tests the same key in OnFrame. Acting later in the frame lets it still see the
// sub panel as current, so one press does not also open the question.
void MainMenuUiPanelBase::OnLateFrame() {
    if (engine::Input::KeyDown(engine::Key::Escape)) OnTryReturnByEscape();
}

void MainMenuUiPanelBase::OnTryReturnByEscape() { Log::Info("Try return"); }

void MainMenuUiSubPanel::OnCreated() { _uiStateBehaviour = engine::Scenes::Find<MainMenuUiState>(); }

void MainMenuUiSubPanel::OnTryReturnByEscape() {
    MainMenuUiPanelBase::OnTryReturnByEscape();
    ReturnBack();
}

void MainMenuUiSubPanel::ReturnBack() { _uiStateBehaviour->ChangeState(MainMenuInterfaceState::MainMenu, true); }
