/*
 * Draws one mission row and moves it through its states. UpdateData sets the row from its Def:
 * without progressInfo it offers start and reroll, otherwise it shows the countdown. OnFrame feeds
 * the timer with shared time and, at its end, CompleteTimer swaps it for the claim button or the
 * claimed mark. Button presses go out to the start handler, BaseMissionBoxes and MissionReroll.
 */
#include "game/ui/bases/missions/UiBaseMissionItem.h"

#include "game/kit/widgets/UiTimerView.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/services/texts/Grouped.h"
#include "game/ui/bases/host/BasesUtils.h"
#include "game/ui/bases/missions/BaseMissionBoxes.h"
#include "game/ui/bases/missions/MissionReroll.h"
#include "game/ui/rewards/UiChestRewardQueueScreen.h"

namespace Keldrath {

COMPONENT(UiBaseMissionItem, FIELD(_bgOdd), FIELD(_bgEven), FIELD(_startButton), FIELD(_claimButton), FIELD(_claimedGO),
          FIELD(_timerGO), FIELD(_iconImage), FIELD(_rerollImg), FIELD(_statusTF), FIELD(_nameTF), FIELD(_hoursTF),
          FIELD(_powerTF), FIELD(_silverTF), FIELD(_materialsTF), FIELD(_timerView), FIELD(_rerollBtn),
          FIELD(_activeSprite), FIELD(_inactiveSprite), HANDLER(StartMission), HANDLER(ClaimReward),
          HANDLER(ReloadBtnHandler))

void UiBaseMissionItem::OnCreated() {
    // With 23 hours left the clock text stands alone; with 49 hours TotalDays is about 2.04, cut
    // to 2, and "2d " goes in front.
    _timerView->formatter = [](TimeSpan left) {
        String time = BasesUtils::ClockTime(left.Ticks);
        return left.TotalDays() < 1 ? time : Format("{}d {}", static_cast<int>(left.TotalDays()), time);
    };
}

// The countdown would fall behind by the time for which the page was covered.
void UiBaseMissionItem::OnFrame() {
    // The timer's active flag doubles as the state: it is off before the start and after
    // completion, so CompleteTimer is not repeated every frame.
    if (!_timerGO->IsActive()) return;
    _timerView->currentTime = _sharedTime->Now();
    if (_timerView->isComplete()) CompleteTimer();
}

void UiBaseMissionItem::SetData(const Def& def) {
    _data = def;
    UpdateData();
}

void UiBaseMissionItem::SetIndex(int index) {
    _bgEven->SetActive(IsEven(index));
    _bgOdd->SetActive(!IsEven(index));
}

void UiBaseMissionItem::UpdateData() {
    bool isStarted = _data.progressInfo.has_value();
    _nameTF->SetText(_localization->Get("mission_title_" + _data.info.Id));
    _statusTF->SetText(_localization->Get(isStarted ? "BaseMissionStatusInProgress" : "BaseMissionStatusAvailable"));
    ShowTerms();
    CheckAdsBtn();
    _startButton->SetActive(!isStarted);
    _rerollBtn->Owner().SetActive(!isStarted);
    _timerGO->SetActive(isStarted);
    // Both are hidden first, as rows can be filled again; CompleteTimer brings back the right one.
    _claimButton->SetActive(false);
    _claimedGO->SetActive(false);
    if (!isStarted) return;
    _timerView->endTime = DateTime(_data.progressInfo->FinishTimestamp);
    // Run at once, so that a mission already over shows its claim state without a frame of
    // countdown. It needs the active timer and the end time set above.
    OnFrame();
}

void UiBaseMissionItem::ShowTerms() {
    auto [soft, materials] =
        _basesModule->CalculateMissionReward({.Duration = _data.info.Duration, .Power = _data.info.Power});
    _hoursTF->SetText(_localization->Format("HoursLabel", {Format("{}", _data.info.Duration)}));
    _powerTF->SetText(Grouped(_data.info.Power));
    _silverTF->SetText(Grouped(soft));
    _materialsTF->SetText(Format("{}", materials));
}

// Relies on isClaimed being up to date: exactly one of the button and the mark is shown.
void UiBaseMissionItem::CompleteTimer() {
    _statusTF->SetText(_localization->Get("BaseMissionStatusComplete"));
    _timerGO->SetActive(false);
    _claimButton->SetActive(!_data.isClaimed);
    _claimedGO->SetActive(_data.isClaimed);
}

void UiBaseMissionItem::StartMission() {
    if (_data.startMissionHandler) _data.startMissionHandler();
}

void UiBaseMissionItem::ClaimReward() {
    // Needs progressInfo, which is read without a test; the claim button appears just for started
    // missions. If FinishMission returns false, isClaimed stays false and the button remains for
    // another try.
    _data.isClaimed = BaseMissionBoxes::FinishMission(*_data.progressInfo, _data.sourceBase);
    CompleteTimer();
}

void UiBaseMissionItem::ShowScreenRewardClaimed(const List<Ref<ChestsRewardDef>>& rewards) {
    UiChestRewardQueueScreen::Announce(rewards);
}

void UiBaseMissionItem::ReloadBtnHandler() {
    // Captures the module and not this, since the list may have removed the row by the time the
    // reroll is done. CountAt is asked at the press, so a count whose time is over is renewed
    // first.
    MissionReroll::Offer(MissionReroll::CountAt(_sharedTime->Now().Ticks()), _data.sourceBase.Id, _data.info.Id,
                         [bases = _basesModule] { bases->RefreshMissionList(); });
}

void UiBaseMissionItem::CheckAdsBtn() {
    // Just the picture changes at the limit; the button still reacts, and Offer then explains the
    // refusal.
    _rerollImg->SetSprite(_basesModule->GetRerollCount() < MissionReroll::Limit ? _activeSprite : _inactiveSprite);
}

} // namespace Keldrath
