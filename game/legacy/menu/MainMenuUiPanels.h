// Three panels of the older main menu, which the scene "MainMenu" shows. The back key leads from each to the main one.
#pragma once

#include "base/Container.h"
#include "game/battle/hud/menu/MainMenuUiPanelBase.h"

namespace engine {
class Button;
}
class CustomTabs;
class ILocalization;
class MainMenuUiMessageBox;

class MainMenuUiDialyRewardBehaviour : public MainMenuUiSubPanel {
public:
    Ref<engine::Button> ResetButton; // shown in the editor only

protected:
    void OnEnabled() override;
    void OnFrame() override;
};

class MainMenuUiPlayerInfoPanelBehaviour : public MainMenuUiSubPanel {
public:
    void OpenStatistics();
    void OpenAchievements();

private:
    Ref<CustomTabs> _tabsController;
};

// Says so when it opens without a connection.
class MainMenuUiPremiumMenuBehaviour : public MainMenuUiSubPanel {
protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    Ref<MainMenuUiMessageBox> _messageBox;
    Service<ILocalization> _localization;
};
