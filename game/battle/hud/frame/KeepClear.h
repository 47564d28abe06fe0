// On controls and gauges that stay where they are: the labels of things in the water keep out of their rectangles.
#pragma once

#include "game/battle/hud/HudParts.h"

class KeepClear : public engine::Behaviour {
public:
    // In units of the canvas from the lower left corner of the screen.
    static bool Covers(const Rect& room) { return Over(room).has_value(); }
    static Rect MovedClear(Rect room); // sideways, towards the middle of the screen

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    static std::optional<Rect> Over(const Rect& room);

    static inline std::vector<KeepClear*> _all; // the enabled ones
};
