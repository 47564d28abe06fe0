/*
 * Fills the general settings from the services that hold them and passes the player's changes
 * back. The quality toggles stand for levels by their position, so the chosen level is found by
 * looking for the toggle that is on. The remaining handlers hand their call straight to a service.
 */
#include "game/ui/settings/MainMenuUISettingsGeneral.h"

#include "base/Log.h"
#include "engine/core/App.h"
#include "engine/render/Screen.h"
#include "engine/ui/widgets/Text.h"
#include "engine/ui/widgets/Toggle.h"
#include "game/core/BuildVersionHelper.h"
#include "game/core/GraphicsController.h"
#include "game/services/VelkarisConfig.h"
#include "game/shop/Purchaser.h"
#include "sharedlogic/engine/ISharedLogic.h"

COMPONENT(MainMenuUISettingsGeneral, FIELD(_graphicsToogles), FIELD(_vsyncToogle), FIELD(_playerIDText),
          FIELD(_gameVersionText), FIELD(_privacyButton), HANDLER(OnGraphicrsSettingsChanged), HANDLER(ToogleVsync),
          HANDLER(OpenPrivacyPolice), HANDLER(RestorePurchases), HANDLER(OnClickInviteFriends))

void MainMenuUISettingsGeneral::OnStarted() {
    UpdateGraphicsToogles();
    if (_playerIDText) _playerIDText->SetText(_sharedLogic->PlayerId().ToString());
    if (_gameVersionText) _gameVersionText->SetText(BuildVersionHelper::GetBuildVersion());
    // Despite its name this toggle shows the frame limit, the same value that ToogleVsync sets.
    // Unlike the two labels above, it must be present in the template.
    _vsyncToogle->SetOn(_graphicsController->FPSLimitEnabled());
    _privacyButton->SetActive(!_config->PrivacyPolicyUrl.IsNullOrEmpty());
}

void MainMenuUISettingsGeneral::UpdateGraphicsToogles() {
    // A quality level beyond the last toggle marks none of them.
    if (engine::Quality::Level < std::ssize(_graphicsToogles)) _graphicsToogles[engine::Quality::Level]->SetOn(true);
}

void MainMenuUISettingsGeneral::OnGraphicrsSettingsChanged() {
    auto chosen = std::ranges::find_if(_graphicsToogles, [](const auto& toggle) { return toggle->On(); });
    // The position is the level: with the third toggle on it is 2. With none on it equals the
    // number of toggles, and the check below turns that away.
    int level = static_cast<int>(chosen - _graphicsToogles.begin());
    // A level that is already in force is not applied again, which also ends the round if marking
    // the toggle below calls this handler.
    if (chosen != _graphicsToogles.end() && level != engine::Quality::Level)
        _graphicsController->ApplyGraphicSettings(level);
    // Marks the current level again, so that the group does not stay empty when no toggle was on.
    UpdateGraphicsToogles();
}

void MainMenuUISettingsGeneral::ToogleVsync(bool isOn) {
    _graphicsController->SetFPSLimit(isOn);
    Log::Info("Limit fps to 30 - {}", isOn ? "True" : "False");
}

void MainMenuUISettingsGeneral::OpenPrivacyPolice() { engine::App::Open(_config->PrivacyPolicyUrl); }
void MainMenuUISettingsGeneral::RestorePurchases() { _purchaser->RestorePurchases(); }
