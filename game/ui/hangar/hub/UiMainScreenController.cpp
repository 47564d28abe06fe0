#include "game/ui/hangar/hub/UiMainScreenController.h"

#include "engine/core/App.h"
#include "engine/core/Scenes.h"
#include "game/analytics/AdsManager.h"
#include "game/battle/match/GameMode.h"
#include "game/core/Company.h"
#include "game/core/CoroutineUtil.h"
#include "game/core/TutorialManager.h"
#include "game/kit/framework/MessageBoxScreen.h"
#include "game/kit/framework/NotificationGui.h"
#include "game/kit/widgets/ShowPart.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/ui/boxes/UiLevelUpScreen.h"
#include "game/ui/chat/UiSubmarineChatWindow.h"
#include "game/ui/daily/UiDailyRewardScreen.h"
#include "game/ui/hangar/hub/UiBoatMenuController.h"
#include "game/ui/hangar/stage/HangarStateViewSwitcher.h"
#include "game/ui/modes/MapScreen.h"
#include "game/ui/modes/UIEventNotificationPopup.h"
#include "game/ui/play/BattleRequest.h"
#include "game/ui/rewards/UiChestRewardQueueScreen.h"
#include "game/ui/settings/UISettings.h"
#include "game/ui/shop/UiPremiumShopMenu.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/PeriodicEventsModule.h"

namespace Keldrath {

COMPONENT(UiMainScreenController, FIELD(_playerPanel), FIELD(_settingsAnim), FIELD(_chatAnim), FIELD(_goldAnim),
          FIELD(_silverAnim), FIELD(_shopAnim), FIELD(_premiumAnim), FIELD(_battleParticles), FIELD(_inactive),
          FIELD(_infoShop), FIELD(_chatMarker), FIELD(_battleButton), FIELD(_battleImage), FIELD(_battleBack),
          FIELD(_battleLabel), FIELD(_battleSprite), FIELD(_missionsSprite), FIELD(_battleCorner), FIELD(_backObject),
          FIELD(_friendsObject), FIELD(_infoBoxPrefab), HANDLER(OnNewMapButtonClick), HANDLER(OnBackClick),
          HANDLER(OnShopClick), HANDLER(OnInfoShopClick), HANDLER(OnOpenSettingsClick), HANDLER(OnChatClick))

static void Highlight(const Ref<UIMainMenuButtonAnim>& button, bool on) {
    if (button) button->SetActive(on);
}

// ---- life

void UiMainScreenController::OnStarted() {
    _basesModule->InSubbaseScreen = Bound(this, [this](bool open) { OnSubbaseScreen(open); });
    _basesModule->InBasesFlow = Bound(this, [this](bool open) { SetBattleButton(!open); });
    if (_battleButton) _battleButton->OnClick.Subscribe(this, &UiMainScreenController::OnNewMapButtonClick);
    BackButtonState(false);
    SharedLogicCommand::RuzivevedoDailyRewardsModule::RefreshTime();
    if (!_tutorialModule->IsFirstAfterBattleTutorial())
        CoroutineUtil::WaitForEndFrame(*this, UiDailyRewardScreen::QueueIfDue);
    CoroutineUtil::WaitForEndFrame(*this, [this] { AnnounceNewEvent(); });
    FollowWeek();
    for (int32_t level : _experienceModule->GetLevelsToClaim()) UiLevelUpScreen::Queue(level);
    _playerPanel->SetData();
    _storageModule->OnItemCapReached.Subscribe(this, [this](String id) { OnCapReached(id); });
    _consumableModule->OnModuleStorageCapReached.Subscribe(this, [this](String id) { OnCapReached(id); });
    _moneyModule->OnChangeAmount.Subscribe(this, [this](MoneyType, int32_t) { CheckBattleHint(); });
    _gui->OnChangeScreen.Subscribe(this, &UiMainScreenController::OnChangeScreen);
    CallLater(5, [this] { InitChat(); }); // the lines from before the login are no news
    if (!_tutorialModule->IsFirstAfterBattleTutorial()) return;
    CallLater(10, [this] { SetFirstTimeBool(); });
    engine::Scenes::OnReplacing.Subscribe(this, &UiMainScreenController::SetFirstTimeBool); // for who leaves sooner
}

// Battles of a new week count for its own quests, whether the player has looked at them or not. Only the very first
// ones come with the first look.
void UiMainScreenController::FollowWeek() {
    auto announce = [](const List<Ref<ChestsRewardDef>>& rewards) {
        UiChestRewardQueueScreen::Announce(rewards, {}, "quests_ended_event");
    };
    _questEvents->OnEndedEventPaid.Subscribe(this, announce);
    int32_t week = _questEvents->SavedWeekIndex();
    if (week != 0 && week != QuestEventsModule::EventWeekIndex(Service<SharedTime>()->Now()))
        SharedLogicCommand::QuestEventsModule::UpdateEvent();
}

// Only the first visit after the training is without the daily reward.
void UiMainScreenController::SetFirstTimeBool() {
    if (_tutorialModule->IsFirstAfterBattleTutorial())
        SharedLogicCommand::TutorialModule::SetIsFirstAfterBattleTutorial(false);
}

void UiMainScreenController::OnEnabled() { CheckBattleHint(); }

void UiMainScreenController::OnDestroyed() {
    if (_gui) _gui->OnChangeScreen.Unsubscribe(this);
    if (!_basesModule) return;
    _storageModule->OnItemCapReached.Unsubscribe(this);
    _consumableModule->OnModuleStorageCapReached.Unsubscribe(this);
    _moneyModule->OnChangeAmount.Unsubscribe(this);
    _basesModule->InSubbaseScreen = _basesModule->InBasesFlow = [](bool) {};
}

bool UiMainScreenController::OnBackKey() {
    if (isActivePanel && !TutorialManager::IsCoaching()) OnBackClick();
    return true;
}

void UiMainScreenController::AnnounceNewEvent() const {
    Service<PeriodicEventsModule> events;
    DateTime now = Service<SharedTime>()->Now();
    auto running = events->GetActiveEvent(now);
    if (!running || !events->NewEventHasStartedSinceLastSession(now) ||
        _experienceModule->Level() < GameMode::LevelRequirements().At(GameTypeMode::EVENT) ||
        !_tutorialModule->IsTutorialCompleted(TutorialType::battle))
        return;
    Service<NotificationGui>()->Show<UIEventNotificationPopup>()->Setup(running->EventId);
    SharedLogicCommand::PeriodicEventsModule::SetEventIdNotified(running->EventId);
}

// ---- the battle button

void UiMainScreenController::OnNewMapButtonClick() {
    if (inSubbasesScreen && _basesModule->ToMissionBtnPress) return _basesModule->ToMissionBtnPress();
    bool isGroupB = _abTesting && _abTesting->IsInExperimentGroup();
    if (!isGroupB && !_campaign->IsFistCampainMissionPlayed())
        BattleRequest::OfMission("c1_m0_easy").Start();
    else if (isGroupB && _firstUserExperience->IsHintTDMMapButtonGroupB())
        BattleRequest{.roundType = RoundType::TQ_TEAMDEATHMATCH, .level = "LevelCTP01"}.Start();
    else
        _gui->Show<MapScreen>();
}

void UiMainScreenController::SetBattleButton(bool active) {
    if (_battleButton) _battleButton->Owner().SetActive(active);
    if (_battleParticles) _battleParticles->Owner().SetActive(active);
    CheckBattleHint();
}

void UiMainScreenController::CheckBattleHint() {
    if (!_battleParticles || !_firstUserExperience) return;
    bool isGroupB = _abTesting && _abTesting->IsInExperimentGroup();
    _battleParticles->SetIsPlayed(isGroupB ? _firstUserExperience->IsHintTDMMapButtonGroupB()
                                           : _firstUserExperience->IsHintBattleButton());
}

void UiMainScreenController::OnSubbaseScreen(bool open) {
    inSubbasesScreen = open;
    if (_battleButton) _battleButton->Owner().SetActive(open);
    if (_battleImage) _battleImage->SetSprite(open ? _missionsSprite : _battleSprite);
    if (_battleLabel) _battleLabel->SetKey(open ? "ToMissions" : "hangar_battle");
    Show(_battleBack, open);
    ShowBattleCorner();
}

// ---- back

Ref<MessageBoxScreen> UiMainScreenController::AskToLeave() {
    Service<ILocalization> texts;
    int guests = Company::Guests();
    return MessageBoxScreen::Show({.Caption = texts->Get("ARE YOU SURE?"),
                                   .Description = guests > 0 ? texts->Format("exit_with_guests", {Format("{}", guests)})
                                                             : texts->Get("exit_confirmation"),
                                   .ButtonALabel = texts->Get("OK"),
                                   .ButtonBLabel = texts->Get("None"),
                                   .ButtonAAction = [] { engine::App::Quit(); },
                                   .TapAnywhereAction = [] {}}); // only "OK" ends the game
}

void UiMainScreenController::OnBackClick() {
    Ref<engine::Component> top = _gui->TopScreen();
    if (!top || top->Owner().Name() == "UiBoatMenuController") return void(AskToLeave());
    if (top->Owner().Name() == "BasesUiCtx") return _gui->BackButtonPressed();
    using State = HangarStateView::State;
    State before = HangarStateViewSwitcher::CurrentState;
    _gui->Hide(&top->Owner());
    _gui->GoBack();
    if (before == State::BasesMap || before == State::BaseHangar) HangarStateViewSwitcher::SetState(before);
}

void UiMainScreenController::BackButtonState(bool state) {
    Show(_backObject, state);
    Show(_friendsObject, !state);
    ShowBattleCorner();
}

// Other screens have an action of their own in that corner.
void UiMainScreenController::ShowBattleCorner() { Show(_battleCorner, inSubbasesScreen || _friendsObject->IsActive()); }

void UiMainScreenController::OnChangeScreen(const Ref<engine::Component>& from, const Ref<engine::Component>& to) {
    if (!to || !_gui->TopScreen()) {
        _gui->Show<UiBoatMenuController>();
        SetActiveMainMenu(true);
    }
    auto isMenu = [](const Ref<engine::Component>& screen) {
        return screen && dynamic_cast<UiBoatMenuController*>(screen.TryGet());
    };
    if (to && !isMenu(to)) BackButtonState(true);
    if (isMenu(to)) {
        BackButtonState(false);
        SetBattleButton(true); // a mode screen that was closed has not given it back
        SetActiveMainMenu(true);
    }
    Highlight(_settingsAnim, to && dynamic_cast<UISettings*>(to.TryGet()));
    bool isShop = to && dynamic_cast<UiPremiumShop*>(to.TryGet());
    Highlight(_shopAnim, isShop);
    Show(_infoShop, isShop && ContainerHolder::Get().Resolve<AdsManager>()->IsShowInterstitional());
    if (!isShop) SetTabView("");
}

void UiMainScreenController::SetActiveMainMenu(bool isActive) {
    Show(_inactive, !isActive);
    isActivePanel = isActive;
}

// ---- chat

bool UiMainScreenController::IsChatOpen() const {
    Ref<UiSubmarineChatWindow> chat = _gui->Get<UiSubmarineChatWindow>();
    return chat && chat->IsShow();
}

void UiMainScreenController::InitChat() {
    Service<DuzavazezeZevaZeruvo> chat;
    if (chat)
        chat->ChatClient().OnReceiveMessage.Subscribe(this,
                                                      [this](String, String) { Show(_chatMarker, !IsChatOpen()); });
}

void UiMainScreenController::OnChatClick() {
    if (IsChatOpen()) return;
    Show(_chatMarker, false);
    _gui->Show<UiSubmarineChatWindow>(GuiScreenType::Overlay)->Show(); // now above this screen
}

// ---- other buttons

void UiMainScreenController::SetTabView(const String& tab) {
    Highlight(_silverAnim, tab == "SoftMoney");
    Highlight(_goldAnim, tab == "HardMoney");
    Highlight(_premiumAnim, tab == "PremiumSub");
}
void UiMainScreenController::AnimChatButonClick(bool isClick) { Highlight(_chatAnim, isClick); }
void UiMainScreenController::OnShopClick() { UiPremiumShopMenu::Open(ShopTab::PremiumSub); }
void UiMainScreenController::OnOpenSettingsClick() { _gui->Show<UISettings>(); }

void UiMainScreenController::OnInfoShopClick() {
    MessageBoxScreen::Show({.Caption = _localization->Get("OffADHeader"),
                            .Description = _localization->Get("OffADDescription"),
                            .ButtonALabel = _localization->Get("OK"),
                            .Prefab = _infoBoxPrefab});
}

void UiMainScreenController::OnCapReached(const String& itemId) {
    MessageBoxScreen::Show(
        {.Caption = _localization->Get("storage_cap_reached_title"),
         .Description = _localization->Format("storage_cap_reached_message", {_localization->Get(itemId)}),
         .ButtonALabel = _localization->Get("OK")});
}

} // namespace Keldrath
