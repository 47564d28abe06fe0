// A timer for mission scenes that can be heard: it ticks each second, and sounds when the time is up.
#pragma once

#include "game/battle/hud/frame/SecondsTimer.h"

class TimeController : public SecondsTimer {
public:
    Ref<engine::SoundClip> TickSound, TimeExpiredSound;

protected:
    void OnTicked(bool critical) override;
    void OnExpired() override { Play(TimeExpiredSound); }
};
