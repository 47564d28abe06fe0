// Shows one of the device's statistic counters, or kills per death, on a text.
#pragma once

#include "engine/ui/widgets/Text.h"

class StatisticTracker;

ENUM_HERE(StatisticFieldType, STANDART, KD)

class StatisticField : public engine::Behaviour {
public:
    void Initialization(Ref<StatisticTracker> tracker);

protected:
    void OnEnabled() override;

private:
    StatisticFieldType _type = StatisticFieldType::STANDART;
    String _statisticTrackerParametr = ""; // the counter's name
    Ref<engine::Text> _valueText;
};
