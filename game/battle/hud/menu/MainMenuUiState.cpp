/*
 * Stores the wanted state with its fade choice, for MainMenuUiBehaviour to pick up.
 */
#include "game/battle/hud/menu/MainMenuUiState.h"

COMPONENT(MainMenuUiState, FIELD(uiState), HANDLER(SetUiState))

void MainMenuUiState::ChangeState(UserInterfaceState newState, bool changeStateWithFadeout) {
    _changeStateWithFadeout = changeStateWithFadeout;
    uiState = newState;
}
