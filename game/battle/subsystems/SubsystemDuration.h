// How much of its active time a subsystem has used, for the buttons to show. Both figures are 0 while it rests.
#pragma once

#include "engine/core/Component.h"

class SubsystemDuration : public engine::Component {
public:
    float Duration = 30; // seconds

    void StartDuration(); // from the beginning, also while it runs
    float GetCurrentDurationProcent() const { return _durationProcent; }
    int GetCurrentDurationTime() const { return static_cast<int>(_elapsedTime); }

private:
    engine::Routine Count();

    engine::Running _counting;
    float _elapsedTime = 0, _durationProcent = 0;
};
