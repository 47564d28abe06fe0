// The overlay that lies above all screens of the hangar: who plays and what he owns, the battle button, the way back,
// and the buttons that are always there.
#pragma once

#include "engine/ui/widgets/BackKey.h"
#include "engine/ui/widgets/Button.h"
#include "game/analytics/AbTesting.h"
#include "game/kit/effects/UIParticlesHelper.h"
#include "game/kit/framework/UiMenuBaseController.h"
#include "game/kit/widgets/LocalizeTextmeshProUGUI.h"
#include "game/ui/hangar/hub/UIMainMenuButtonAnim.h"
#include "game/ui/hangar/hub/UiPlayerPanel.h"
#include "sharedlogic/modules/BasesModule.h"
#include "sharedlogic/modules/CampaignGameModeModule.h"
#include "sharedlogic/modules/ConsumableModule.h"
#include "sharedlogic/modules/FirstUserExperienceModule.h"
#include "sharedlogic/modules/StorageModule.h"
#include "sharedlogic/modules/SubmarineQuestEvents.h"
#include "sharedlogic/modules/TutorialModule.h"

namespace Keldrath {

class MessageBoxScreen;

class UiMainScreenController : public UiMenuBaseController, public engine::IBackKey {
public:
    void OnNewMapButtonClick();
    void OnBackClick();
    void OnShopClick();
    void OnInfoShopClick();
    void OnOpenSettingsClick();
    void OnChatClick();
    void SetTabView(const String& tab); // of the premium shop
    void AnimChatButonClick(bool isClick);
    void SetBattleButton(bool active);
    void SetActiveMainMenu(bool isActive);
    void BackButtonState(bool state);
    static Ref<MessageBoxScreen> AskToLeave(); // in a battle, too

protected:
    void OnStarted() override;
    void OnEnabled() override;
    bool OnBackKey() override;
    void OnDisabled() override { StopRoutines(); }
    void OnDestroyed() override;

private:
    void OnChangeScreen(const Ref<engine::Component>& from, const Ref<engine::Component>& to);
    void OnSubbaseScreen(bool open);
    void OnCapReached(const String& itemId);
    void AnnounceNewEvent() const;
    void FollowWeek();
    void SetFirstTimeBool();
    void ShowBattleCorner();
    void CheckBattleHint();
    void InitChat();
    bool IsChatOpen() const;

    Ref<UiPlayerPanel> _playerPanel;
    Ref<UIMainMenuButtonAnim> _settingsAnim, _chatAnim, _goldAnim, _silverAnim, _shopAnim, _premiumAnim;
    Ref<UIParticlesHelper> _battleParticles;
    Ref<engine::Object> _inactive, _chatMarker, _infoShop, _backObject, _friendsObject, _battleBack, _battleCorner;
    Ref<engine::Button> _battleButton;
    Ref<engine::Image> _battleImage;
    Ref<LocalizeTextmeshProUGUI> _battleLabel;
    Ref<engine::Sprite> _battleSprite, _missionsSprite;
    String _infoBoxPrefab = "MessageBoxScreenAD";

    Service<ILocalization> _localization;
    Service<FirstUserExperienceModule> _firstUserExperience;
    Service<CampaignGameModeModule> _campaign;
    Service<ConsumableModule> _consumableModule;
    Service<StorageModule> _storageModule;
    Service<TutorialModule> _tutorialModule;
    Service<ExperienceModule> _experienceModule;
    Service<MoneyModule> _moneyModule;
    Service<BasesModule> _basesModule;
    Service<SubmarineQuestEvents> _questEvents;
    Service<AbTesting> _abTesting;
    bool isActivePanel = true, inSubbasesScreen = false;
};

} // namespace Keldrath
