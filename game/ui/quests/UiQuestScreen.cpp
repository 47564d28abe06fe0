/*
 * Decides which quests a page lists and runs the counter beside them. Rebuild sets whether the
 * counter is enabled, lets the base rebuild the page and then updates the tabs' attention marks.
 * SetRerollText chooses what to count, and CountDown writes the text each second.
 */
#include "game/ui/quests/UiQuestScreen.h"

#include "game/kit/widgets/ShowPart.h"
#include "game/ui/quests/UiQuestTabsScreen.h"

namespace Keldrath {

COMPONENT(UiQuestScreen, BASE(TavrinLib::Quests::QuestsScreen), FIELD(_buttons), FIELD(_countresTMP),
          FIELD(_counterLabel))

bool UiQuestScreen::IsListed(const QuestDef& def, const Ref<QuestState>& state) const {
    if (def.QuestClass != QuestClass::Everyday) return def.QuestClass == _questClass;
    // Everyday quests appear on two pages, Regular and Everyday, and drop out while in cooldown.
    return (_questClass == QuestClass::Regular || _questClass == QuestClass::Everyday) &&
           !_questModule->IsEverydayQuestInCooldown(state);
}

void UiQuestScreen::Rebuild() {
    // Set before the rebuild because SetTimeRerollText reads this flag to decide whether the label
    // shows.
    if (_countresTMP) _countresTMP->SetEnabled(HasQuestsToReroll());
    QuestsScreen::Rebuild();
    UpdateAttention();
}

void UiQuestScreen::UpdateAttention() {
    if (_buttons) _buttons->CheckAttention();
}

void UiQuestScreen::SetRerollText(int32_t value) {
    _countdown.Stop();
    if (!_countresTMP) return;
    bool isRegular = _questClass == QuestClass::Regular;
    // On the regular page a wait is shown only when no replacements are left; other pages ignore
    // the value and count the video's cooldown.
    if (isRegular && value != 0) return SetTimeRerollText(0);
    SetRerollTime(isRegular);
}

void UiQuestScreen::SetRerollTime(bool isRegular) {
    DateTime now = _sharedTime->Now();
    TimeSpan left = isRegular ? _questModule->GetTimeToNextReroll(now) : _questModule->GetAdsRevenueX2Cooldown(now);
    _countdown = StartRoutine(CountDown(static_cast<int64_t>(left.TotalSeconds())));
}

// Counts down its own number without rereading the clock: 3 shows 3, 2 and 1, then clears. A start
// of zero or less clears at once.
engine::Routine UiQuestScreen::CountDown(int64_t timeReroll) {
    for (; timeReroll > 0; timeReroll--) {
        SetTimeRerollText(timeReroll);
        co_await engine::Seconds(1);
    }
    SetTimeRerollText(0);
}

void UiQuestScreen::SetTimeRerollText(int64_t seconds) {
    // Callers must have checked that the counter exists, as SetRerollText does.
    _countresTMP->SetText(seconds > 0 ? TavrinLib::Quests::ClockText(seconds) : String(""));
    Show(_counterLabel, seconds > 0 && _countresTMP->Enabled());
}

} // namespace Keldrath
