/*
 * Shows the weekly event in one of three states: quests running, box waiting to be opened, or
 * everything claimed. Rebuild works out the state and switches the panels, while SetInfo picks the
 * event's definition and stores its box in _box for OpenBox. OpenBox claims the box and passes the
 * result to the roulette, whose state changes hide or show the rest of the page through
 * OnSetState. When the roulette closes, OnClose rebuilds the page so that it reflects the claim.
 */
#include "game/ui/quests/UiQuestEventScreen.h"

#include "game/ui/boxes/BoxOffers.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/SubmarineQuestEvents.h"
#include "sharedlogic/tables/Definitions.h"

#include <charconv>

namespace Keldrath {

COMPONENT(UiQuestEventScreen, BASE(UiQuestScreen), FIELD(_name), FIELD(_eventName), FIELD(_remainTime),
          FIELD(_nextEventTime), FIELD(_progresValue), FIELD(_progressEvent), FIELD(_progressImage), FIELD(_chestIcon),
          FIELD(_bigChestIcon), FIELD(_rewardButton), FIELD(_scrollView), FIELD(_namePanel), FIELD(_progressPanel),
          FIELD(_rewardPanel), FIELD(_eventDoneView), FIELD(_questWeekly), FIELD(_buttonsPanel), FIELD(_bg),
          FIELD(_roulette), FIELD(_rouletteContainer), FIELD(_inputType), FIELD(_inputDelta), HANDLER(Button))

void UiQuestEventScreen::OnCreated() {
    UiQuestScreen::OnCreated();
    BoxOffers::SetClick(*_rewardButton, [this] { OpenBox(); });
    InitRoulette();
}

void UiQuestEventScreen::InitRoulette() {
    // The field first holds the template and is then overwritten with the instance, so this must
    // run once, and before the subscriptions, which belong to the instance.
    _roulette = UiRouletteMechanic::Instantiate(_roulette, *_rouletteContainer);
    _roulette->OnClose.Subscribe(this, &UiQuestEventScreen::OnClose);
    _roulette->OnSetState.Subscribe(this, &UiQuestEventScreen::OnSetState);
}

// Replaces the inherited version without calling it, so the rows and the attention marks are
// requested here directly.
void UiQuestEventScreen::Rebuild() {
    SetInfo();
    bool isRunning = !_questEvent->IsComplitedEvent();
    // Exactly one of the three flags is true. With all quests complete and the reward unclaimed,
    // isRunning and isOver are false and boxWaits is true, so the name and reward panels show and
    // the list is hidden.
    bool isOver = !isRunning && _questEvent->IsCliamReward(), boxWaits = !isRunning && !isOver;
    _scrollView->SetActive(isRunning);
    _progressPanel->SetActive(isRunning);
    _namePanel->SetActive(!isOver);
    _rewardPanel->SetActive(boxWaits);
    _eventDoneView->SetActive(isOver);
    boxWaits ? _rewardButton->Enable() : _rewardButton->Disable();
    if (isRunning) CreateQuest();
    UpdateAttention();
}

void UiQuestEventScreen::SetInfo() {
    const List<Ref<QuestEventDef>>& events = _definitions->QuestEventDefs;
    int32_t group = _questEvent->GetQuestGroupfromIndex();
    // Comes before the early return, so the counts are updated even when no events are defined.
    SetProgress();
    if (events.IsEmpty()) return;
    // A failed search gives a negative index, which is raised to 0: an unknown group falls back to
    // the first event.
    Ref<QuestEventDef> def =
        events[std::max(0, events.FindIndex([&](const auto& one) { return one->EventIndex == group; }))];
    _name->SetText(_localizationData->Get(def->Name));
    _eventName->SetText(_name->GetText());
    _box = _questEvent->GetEventBox(def);
    // Without a box the icons stay as they were, and OpenBox does nothing.
    if (!_box) return;
    _chestIcon->SetSprite(_spritesDatabase->GetSprite(_box->Icon));
    _bigChestIcon->SetSprite(_spritesDatabase->GetSprite(_box->Icon));
}

void UiQuestEventScreen::SetProgress() {
    int32_t claimed = _questEvent->GetEventQuestCountComplited(), total = _questEvent->GetEventQuestCount();
    _progresValue->SetText(
        _localizationData->Format("QuestEventProgressScreen", {Format("{}", claimed), Format("{}", total)}));
    // With 3 of 12 claimed the bar is at 0.25; the lower bound of 1 covers an event without
    // quests.
    _progressImage->SetFill(static_cast<float>(claimed) / static_cast<float>(std::max(1, total)));
    _progressEvent->SetText(Format("{0}/{0}", total)); // shown only beside the box that all of them have earned
}

void UiQuestEventScreen::UpdateScreen() {
    _remainTime->SetText(RemainTimeText("QuestEventScreenRemain"));
    // The waiting view has its own label, which repeats the same remaining time.
    _nextEventTime->SetText(_remainTime->GetText());
    FollowWeek();
}

void UiQuestEventScreen::OpenBox() {
    if (!_box) return;
    Ref<PirateBoxResult> result = SharedLogicCommand::SubmarineRouletteModule::OpenBoxQuest(_box->Id);
    // The claim is recorded only after the box has given a result, so a failed opening does not
    // use up the event's reward.
    if (!result) return;
    SharedLogicCommand::SubmarineQuestEvents::EventRewardClaimed();
    BoxOffers::CountOpening();
    _roulette->Open(result, _box->Id, "WeekEvent");
}

void UiQuestEventScreen::OnSetState(ChestShopState state) {
    // These parts are visible only in the ChestsTab state; any other state leaves the screen to
    // the roulette.
    for (const Ref<engine::Object>& part : {_questWeekly, _buttonsPanel, _bg})
        part->SetActive(state == ChestShopState::ChestsTab);
}

void UiQuestEventScreen::OnClose() {
    Rebuild();
    // Returns the roulette to the one state in which OnSetState shows the page's parts.
    _roulette->SetState(ChestShopState::ChestsTab);
}

void UiQuestEventScreen::Button() {
    std::string_view typed = _inputDelta->Text().View();
    int32_t delta = 0;
    // Parsing stops at the first character that is not part of the number, so "12abc" gives 12 and
    // "-3" gives -3. Empty, non-numeric or out-of-range text leaves delta at 0, and the command is
    // still sent.
    std::from_chars(typed.data(), typed.data() + typed.size(), delta);
    SharedLogicCommand::QuestModule::IncrementQuestByTypeSL(_inputType->Text(), delta);
}

} // namespace Keldrath
