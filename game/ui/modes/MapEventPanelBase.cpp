#include "game/ui/modes/MapEventPanelBase.h"

#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Greyscale.h"
#include "engine/ui/widgets/Image.h"
#include "game/kit/framework/MessageBoxScreen.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/ui/boxes/UiRouletteHelper.h"
#include "game/ui/modes/MapScreen.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/GameModeEventModule.h"

COMPONENT(MapEventPanelBase, FIELD(_mapScreen), FIELD(_fightButton), FIELD(_buttonClaimReward), FIELD(_imageChestIcon),
          FIELD(_imageProgressFill), FIELD(_chestGlowImage), FIELD(_textProgress), FIELD(_textRemainingTime),
          FIELD(_panelsToDisableOnRoulette), FIELD(_uiRouletteHelper), FIELD(_eventTypeName))

void MapEventPanelBase::OnCreated() {
    if (!_mapScreen) _mapScreen = Find<MapScreen>(engine::Up);
    _buttonClaimReward->OnClick.Subscribe(this, &MapEventPanelBase::OnClaimClicked);
}

void MapEventPanelBase::OnDisabled() {
    StopTimer();
    AllowPlay();
    _fightButton->Owner().SetActive(true);
}

// ---- the play button

void MapEventPanelBase::AllowPlay() {
    _mapScreen->SetEnablePlayMode();
    _mapScreen->ResetFightButtonText();
    SetGrey(0);
}

void MapEventPanelBase::ForbidPlay(const String& label, const String& captionKey) {
    Keldrath::MessageBoxDef reason{
        .Caption = _localization->Get(captionKey), .Description = label, .ButtonALabel = _localization->Get("OK")};
    _mapScreen->SetFightButtonText(label);
    _mapScreen->SetDisablePlayMode([reason] { Keldrath::MessageBoxScreen::Show(reason); });
    SetGrey(1);
}

void MapEventPanelBase::SetGrey(float amount) {
    if (auto grey = _fightButton->Find<engine::Greyscale>()) grey->SetAmount(amount);
}

void MapEventPanelBase::ShowEnded() {
    String ended = _localization->Get("ui_event_end");
    _textRemainingTime->SetText(ended);
    ForbidPlay(ended, "event_limited_time_sticker");
}

// ---- the box

void MapEventPanelBase::ShowClaim(bool isReady) {
    _buttonClaimReward->Owner().SetActive(isReady);
    _fightButton->Owner().SetActive(!isReady);
}

void MapEventPanelBase::OnClaimClicked() {
    if (!_currentEventDef) return;
    String chestId = _gameModeEventModule->GetChestIdForCurrentEvent(_currentEventDef->Id);
    if (chestId.IsNullOrEmpty()) return;
    auto box = SharedLogicCommand::GameModeEventModule::ClaimEventReward(_currentEventDef->Id, _eventTypeName);
    if (!box) return;
    _uiRouletteHelper->OpenBox(box, chestId, _eventTypeName, Bound(this, [this](ChestShopState state) {
                                   for (const auto& panel : _panelsToDisableOnRoulette)
                                       panel->SetActive(state == ChestShopState::ChestsTab);
                                   if (state == ChestShopState::ChestsTab) _mapScreen->UpdateMenuItems();
                               }));
}

// ---- the time left

void MapEventPanelBase::StartTimer(DateTime end) {
    StopTimer();
    _timer = StartRoutine(CountDown(end));
}

engine::Routine MapEventPanelBase::CountDown(DateTime end) {
    for (TimeSpan left; (left = end - _sharedTime->Now()).Ticks >= 0;) {
        String days = LongTimeText(left);
        SetTimeRerollText(
            !days.IsNull() ? days
                           : _localization->Format("offers_time_short",
                                                   {Format("{}", static_cast<int>(left.TotalHours())),
                                                    Format("{:02}", left.Minutes()), Format("{:02}", left.Seconds())}));
        int pause = days.IsNull() ? 1 : std::max(left.Minutes() * 60, 1);
        co_await engine::RealSeconds(static_cast<float>(pause));
    }
    EndEvent();
}

void MapEventPanelBase::SetTimeRerollText(const String& left) {
    _textRemainingTime->SetText(_localization->Format("QuestEventRemain", {left}));
}
