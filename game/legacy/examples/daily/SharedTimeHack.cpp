/*
 * Each jump is added to the offset before OnChange is raised, so the days that reload in answer
 * already see the new time.
 */
#include "game/legacy/examples/daily/SharedTimeHack.h"

#include "game/legacy/examples/daily/UiDailyRewards.h"

COMPONENT(SharedTimeHack, BASE(SharedTime), HANDLER(HackADay))
COMPONENT(TimedRefreshController, FIELD(_time))

void SharedTimeHack::Add(TimeSpan span) {
    _offset = _offset + span;
    OnChange();
}

void TimedRefreshController::OnStarted() {
    _time->OnChange.Subscribe(this, [this] { _rewards->LoadRewards(); });
}
