// The clock of the daily rewards' example: the device's time and what a tester has added. Commands bear its time, so
// the modules see the skipped days too.
#pragma once

#include "game/services/gameserver/SharedTime.h"

class UiDailyRewards;

class SharedTimeHack : public SharedTime {
public:
    Event<> OnChange;

    DateTime Now() const override { return DateTime::UtcNow() + _offset; }
    void Add(TimeSpan span);
    void HackADay() { Add(TimeSpan(24, 0, 0)); }

private:
    TimeSpan _offset;
};

// Reloads the list of days whenever that clock jumps. A list that was closed comes back.
class TimedRefreshController : public engine::Behaviour {
protected:
    void OnStarted() override;

private:
    Ref<SharedTimeHack> _time;
    Service<UiDailyRewards> _rewards;
};
