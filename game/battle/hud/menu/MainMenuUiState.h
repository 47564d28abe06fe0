// Which panel of the older main menu is wanted. MainMenuUiBehaviour follows it each frame.
#pragma once

#include "engine/core/Behaviour.h"

ENUM_HERE(MainMenuInterfaceState, Nothing, Connection, MainMenu, Multiplayer, PlayGame, WeaponCustomization, WeaponShop,
          WeaponPreview, Inventory, Settings, Statistics, PremiumMenu, PlayerInfo, DailyReward, CustomGames)

class MainMenuUiState : public engine::Behaviour {
public:
    using UserInterfaceState = MainMenuInterfaceState;

    UserInterfaceState UiState() const { return uiState; }
    void SetUiState(UserInterfaceState state) { uiState = state; }
    void ChangeState(UserInterfaceState newState, bool changeStateWithFadeout);
    bool GetFadeoutChangeState() const { return _changeStateWithFadeout; } // the next switch fades the screen
    void SetFadeoutChangeState(bool fades) { _changeStateWithFadeout = fades; }
    void OnUiStateChanged(UserInterfaceState) {}

private:
    bool _changeStateWithFadeout = true;
    UserInterfaceState uiState = UserInterfaceState::Nothing;
};
