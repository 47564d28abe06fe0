/*
 * Adds up frame time until the cooldown is over, then stops counting until the next StartReload().
 */
#include "game/battle/subsystems/SubsystemReloader.h"

#include "engine/core/Time.h"

COMPONENT(SubsystemReloader, FIELD(reloadTimeMax))

void SubsystemReloader::StartReload() {
    _reloadCompleted = false;
    _reloadTime = 0;
}

void SubsystemReloader::ForceReload() {
    _reloadCompleted = true;
    _reloadTime = reloadTimeMax;
    _reloadTimeProcent = 1;
}

void SubsystemReloader::OnFrame() {
    if (_reloadCompleted) return;
    _reloadTime += engine::Time::Delta;
    // Ending through ForceReload() trims any overshoot to a share of exactly 1, and returning here
    // keeps a reload time of 0 out of the division.
    if (_reloadTime >= reloadTimeMax) return ForceReload();
    _reloadTimeProcent = _reloadTime / reloadTimeMax;
}
