/*
 * Fills a label from the statistics tracker whenever it is enabled or Initialization is called. A
 * KD field is worked out from kills and deaths, another shows the number stored under its
 * parameter; without a tracker the label is left alone.
 */
#include "game/legacy/analytics/StatisticField.h"

#include "game/analytics/StatisticTracker.h"

COMPONENT(StatisticField, FIELD(_type), FIELD(_statisticTrackerParametr), FIELD(_valueText), HANDLER(Initialization))

void StatisticField::OnEnabled() { Initialization(StatisticTracker::Instance); }

void StatisticField::Initialization(Ref<StatisticTracker> tracker) {
    if (!tracker) return;
    if (_type == StatisticFieldType::KD) {
        // No deaths count as one, so 5 kills without a death give 5 instead of a division by zero.
        int32_t quotient = tracker->GetLabel("KILLS").Value() / std::max(1, tracker->GetLabel("DEATHS").Value());
        _valueText->SetText(std::to_string(quotient).substr(0, 4));
        _valueText->SetColour(quotient > 0 ? Colour{0, 1, 0} : Colour{1, 0, 0});
    } else if (!_statisticTrackerParametr.IsNullOrEmpty()) {
        _valueText->SetText(Format("{}", tracker->GetLabel(_statisticTrackerParametr).Value()));
    }
}
