// A button that steers for as long as it is held.
#pragma once

#include "engine/ui/canvas/PointerEvents.h"
#include "game/battle/hud/HudParts.h"

class DirectionButton : public engine::Behaviour, public engine::IPointerDown, public engine::IPointerUp {
public:
    bool pressing = false;

    void Clear() { pressing = false; }
    void OnPointerDown(engine::PointerEvent&) override { pressing = true; }
    void OnPointerUp(engine::PointerEvent&) override { pressing = false; }
};
