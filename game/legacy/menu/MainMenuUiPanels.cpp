/*
 * Each panel does its work in the hooks of its base class or in handlers that the scene's buttons
 * call. The premium panel looks up its message box on creation and relies on it each time it is
 * enabled.
 */
#include "game/legacy/menu/MainMenuUiPanels.h"

#include "engine/core/Scenes.h"
#include "engine/platform/Device.h"
#include "engine/ui/widgets/Button.h"
#include "game/battle/hud/menu/MainMenuUiMessageBox.h"
#include "game/core/Utilities.h"
#include "game/kit/widgets/CustomTabs.h"
#include "game/services/texts/ILocalization.h"

COMPONENT(MainMenuUiDialyRewardBehaviour, BASE(MainMenuUiSubPanel), FIELD(ResetButton))
COMPONENT(MainMenuUiPlayerInfoPanelBehaviour, BASE(MainMenuUiSubPanel), FIELD(_tabsController), HANDLER(OpenStatistics),
          HANDLER(OpenAchievements))
COMPONENT(MainMenuUiPremiumMenuBehaviour, BASE(MainMenuUiSubPanel))

void MainMenuUiDialyRewardBehaviour::OnEnabled() { ResetButton->Owner().SetActive(engine::Device::IsEditor); }

void MainMenuUiDialyRewardBehaviour::OnFrame() {
    // Repeated every frame, so the button stays hidden outside the editor even if something else
    // activates it.
    if (!engine::Device::IsEditor) ResetButton->Owner().SetActive(false);
}

// The numbers 0 and 1 must match the order of the tabs in the controller.
void MainMenuUiPlayerInfoPanelBehaviour::OpenStatistics() { _tabsController->OpenCustomTab(0); }
void MainMenuUiPlayerInfoPanelBehaviour::OpenAchievements() { _tabsController->OpenCustomTab(1); }

void MainMenuUiPremiumMenuBehaviour::OnCreated() {
    // The base class has its own setup, which this override would otherwise replace.
    MainMenuUiSubPanel::OnCreated();
    _messageBox = engine::Scenes::Find<MainMenuUiMessageBox>();
}

void MainMenuUiPremiumMenuBehaviour::OnEnabled() {
    if (Utilities::IsinternetEnabled()) return;
    _messageBox->ShowMessageBox(_localization->Get("Error"), _localization->Get("DialyErrorServer"),
                                MainMenuUiMessageBoxType::Message, nullptr, nullptr, true);
}
