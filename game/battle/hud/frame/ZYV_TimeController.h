// The timer of a mission scene that UIMissionTimer shows. It starts by itself.
#pragma once

#include "game/battle/hud/frame/SecondsTimer.h"

class ZYV_TimeController : public SecondsTimer {
public:
    static inline Ref<ZYV_TimeController> instance; // the last one created
    Colour TimerLabelColor;

    ZYV_TimeController() { StartOnPlay = true; }
    Colour GetTimeLabelColor() const { return TimerLabelColor; }
    void SetTimerComment(const String& comment, Colour clt) {} // no label shows a comment

protected:
    void OnCreated() override { instance = this; }
    void OnCountedDown(bool critical) override { TimerLabelColor = critical ? Colour(1, 0, 0) : Colour(); }
};
