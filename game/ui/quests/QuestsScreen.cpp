/*
 * Lists the quests of one class in pooled rows and keeps the reroll counter and season times
 * current. Enabling the screen, and each list change after that, leads to Rebuild, which returns
 * the rows, fills them from the module's states, adds placeholders and then colours the result.
 * Between rebuilds, Refresh updates the counter and times every half second. Row pools are filled
 * once in OnCreated and grow when a list needs more.
 */
#include "game/ui/quests/QuestsScreen.h"

#include "game/core/FormatTime.h"
#include "game/kit/framework/GenericMessageBoxScreen.h"
#include "game/kit/widgets/ShowPart.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

using namespace engine;

namespace TavrinLib::Quests {

COMPONENT(QuestsScreen, FIELD(_questPrefab), FIELD(_emptyQuestPrefab), FIELD(_questContainer), FIELD(_counters),
          FIELD(_closeButton), FIELD(_questClass), FIELD(_seasonRemainTime), FIELD(_noQuestsAvailable),
          FIELD(_seasonProgressBar), FIELD(_evenQuestColor), FIELD(_unevenQuestColor), FIELD(scrollbarContent),
          FIELD(sizeQuestPool))
COMPONENT(QuestsTabsScreen, HANDLER(Close), HANDLER(SelectTab))

// ---- the pools

void QuestsScreen::RowPool::Fill(const Ref<Object>& prefab, Transform& container, int count) {
    _prefab = prefab;
    _parent = &container.Owner();
    for (int i = 0; i < count; i++) _free.push_back(Make());
}

Ref<Object> QuestsScreen::RowPool::Make() const {
    // Copies start out inactive, so that a row is not enabled before Init has given it a quest.
    return _prefab->Copy({.parent = _parent, .before = [](Object& row) { row.SetActive(false); }});
}

Ref<Object> QuestsScreen::RowPool::Take() {
    // An empty pool makes one more row instead of failing, so the initial count is no upper limit.
    if (_free.empty()) _free.push_back(Make());
    _used.push_back(_free.front());
    _free.pop_front();
    return _used.back();
}

void QuestsScreen::RowPool::ReturnAll() {
    // The used list is emptied before the loop, which then walks its own detached copy.
    for (const Ref<Object>& row : std::exchange(_used, {})) {
        row->SetActive(false);
        _free.push_back(row);
    }
}

// ---- life

void QuestsScreen::OnCreated() {
    // Only the regular list answers these two events, so lists of other classes do not repeat the
    // same message.
    if (_questClass == QuestClass::Regular) {
        _questModule->OnQuestError.Subscribe(this, [this](String message) { OnQuestError(message); });
        _questModule->OnRerollFailed.Subscribe(this, [this](TimeSpan left) { OnRerollFailed(left); });
    }
    if (!_questModule->CheckQuestErrors()) SharedLogicCommand::QuestModule::CleanAbsentQuests();
    _poolQuest.Fill(_questPrefab, *_questContainer, sizeQuestPool);
    if (_emptyQuestPrefab) _poolEmpty.Fill(_emptyQuestPrefab, *_questContainer, countPoolQuest);
    if (_closeButton) _closeButton->OnClick.Subscribe(this, [this] { _gui->Close(*this); });
}

void QuestsScreen::OnEnabled() {
    // Issued before subscribing, so a list change it causes is covered by the one Rebuild below.
    SharedLogicCommand::QuestEventsModule::UpdateEvent();
    _questModule->OnListChanged.Subscribe(this, [this] { Rebuild(); });
    Rebuild();
    StartRoutine(Refresh());
}

void QuestsScreen::OnDisabled() {
    if (_questModule) _questModule->OnListChanged.Unsubscribe(this);
    StopRoutines();
}

// ---- the list

bool QuestsScreen::IsListed(const QuestDef& def, const Ref<QuestState>&) const { return def.QuestClass == _questClass; }

int QuestsScreen::CreateQuest() {
    _poolQuest.ReturnAll();
    int count = 0;
    for (const Ref<QuestState>& state : _questModule->QuestStates()) {
        Ref<QuestDef> def = _questDefsDictionary->GetOr(state->Id, nullptr);
        if (!def) Log::Info("Not found quest def: {}", state->Id);
        if (!def || !IsListed(*def, state)) continue;
        // Claimed quests drop out here, except those marked AlwaysVisible, whose row shows them as
        // completed.
        if (state->CompleteRegistred && state->RevenueUsed && !def->AlwaysVisible) continue;
        Ref<Object> row = _poolQuest.Take();
        row->SetName(def->Id);
        // Finished quests go to the front, a later one ahead of an earlier one; the others are
        // appended in the order of their states.
        row->Place().SetSiblingIndex(state->CompleteRegistred ? 0 : INT_MAX);
        // The row is still hidden, hence AlsoInactive. Init has to precede SetActive, because
        // enabling starts the row's panel loop and countdown from the quest it holds.
        row->Find<Quest>(Own, AlsoInactive)->Init(def);
        row->SetActive(true);
        count++;
    }
    Keldrath::Show(_noQuestsAvailable, count == 0);
    return count;
}

void QuestsScreen::AddPlaceholders(int count) {
    for (int i = 0; i < count; i++) {
        Ref<Object> row = _poolEmpty.Take();
        row->SetActive(true);
        row->Place().SetSiblingIndex(INT_MAX);
    }
}

void QuestsScreen::Rebuild() {
    _poolEmpty.ReturnAll();
    int count = CreateQuest();
    // At least one placeholder is added even to a full list: if countPoolQuest were 5, 3 quests
    // would get 2 and 7 quests would get 1.
    if (_emptyQuestPrefab) AddPlaceholders(std::max(countPoolQuest - count, 1));
    if (_counters) _counters->SetEnabled(HasQuestsToReroll());
    // Needs the final order and the active flags, so it comes after all rows are placed.
    SetBackColorForAll();
    if (scrollbarContent) scrollbarContent->SetValue(1);
    // Remembers the value shown, so that UpdateScreen sets the text again only when the number
    // changes.
    SetRerollText(_lastValue = RerollsLeft());
}

void QuestsScreen::SetBackColorForAll() {
    bool isEven = true;
    for (Transform* child : _questContainer->Children()) {
        Object& row = child->Owner();
        // Hidden pool rows stay in the container; counting them would break the alternation of the
        // visible ones.
        if (!row.IsActive()) continue;
        // The exchange yields the old flag and flips it, so the first visible row gets the even
        // colour.
        Colour colour = std::exchange(isEven, !isEven) ? _evenQuestColor : _unevenQuestColor;
        // A row without a Quest, such as a placeholder, has all images beneath it coloured
        // instead.
        if (Ref<Quest> quest = row.Find<Quest>())
            quest->SetColorBack(colour);
        else
            for (const Ref<Image>& image : row.All<Image>(Down)) image->SetColour(colour);
    }
}

// ---- counters and times

Routine QuestsScreen::Refresh() {
    while (true) {
        UpdateScreen();
        co_await Seconds(0.5f);
    }
}

int32_t QuestsScreen::RerollsLeft() const {
    // Outside the cooldown the counter is ignored. With a maximum of 3 and a counter of 2, 1 is
    // left during the cooldown and 3 after it; a counter above the maximum gives 0.
    int32_t used = _questModule->IsRerollInCooldown(_sharedTime->Now()) ? _questModule->RerollCounter() : 0;
    return std::max(0, _questModule->MaxRerollCounter() - used);
}

void QuestsScreen::UpdateScreen() {
    if (int32_t left = RerollsLeft(); left != _lastValue) SetRerollText(_lastValue = left);
    if (_seasonRemainTime) {
        _seasonRemainTime->SetText(RemainTimeText("QuestEventRemain"));
        // The week is followed only on screens that have the remaining time text.
        FollowWeek();
    }
    if (_seasonProgressBar) _seasonProgressBar->SetFill(QuestEventsModule::NormalizedDuration(_sharedTime->Now()));
}

String QuestsScreen::RemainTimeText(const String& key) const {
    return _localizationData->Format(key, {FormatTime::FormatAuto(QuestEventsModule::RemainTime(_sharedTime->Now()),
                                                                  _localizationData->Get("offers_time_short"),
                                                                  _localizationData->Get("offers_time_long"))});
}

void QuestsScreen::FollowWeek() {
    // Catches a change of week while the screen stays open. The command is issued on every pass
    // for as long as the saved index differs.
    if (_questEventsModule->SavedWeekIndex() != QuestEventsModule::EventWeekIndex(_sharedTime->Now()))
        SharedLogicCommand::QuestEventsModule::UpdateEvent();
}

void QuestsScreen::SetRerollText(int32_t value) {
    if (_counters) _counters->SetText(_localizationData->Format("QuestRerollCounter", {Format("{}", value)}));
}

void QuestsScreen::OnRerollFailed(TimeSpan timeToNextReroll) {
    // Minutes are padded and seconds left out: 5 hours, 7 minutes and 40 seconds read "5:07".
    String time = Format("{}:{:02}", timeToNextReroll.Hours(), timeToNextReroll.Minutes());
    GenericMessageBoxScreen::Show({.Caption = _localizationData->Get("Message"),
                                   .Description = _localizationData->Format("QuestRerollFailed", {time}),
                                   .ButtonALabel = _localizationData->Get("OK"),
                                   .ButtonAAction = [] {}});
}

} // namespace TavrinLib::Quests
