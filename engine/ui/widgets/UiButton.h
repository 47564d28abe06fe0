// Base of the game's own buttons: hears pointers and plays a sound on a click. Stands beside an engine button or
// toggle, and is silent while that is locked. Buttons that only developers need switch themselves off.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/ui/canvas/PointerEvents.h"

ENUM_HERE(ButtonState, Normal, Active, Pressed, Disabled)
ENUM_HERE(ButtonColor, Red, Green, Blue, Yellow, Gray)

class UiButton : public engine::Behaviour,
                 public engine::IPointerClick,
                 public engine::IPointerDown,
                 public engine::IPointerUp,
                 public engine::IPointerEnter,
                 public engine::IPointerExit,
                 public engine::ISelect {
protected:
    void OnCreated() override;
    void OnPointerEnter(engine::PointerEvent&) override {}
    void OnPointerExit(engine::PointerEvent&) override {}
    void OnPointerClick(engine::PointerEvent&) override;
    void OnPointerDown(engine::PointerEvent&) override {}
    void OnPointerUp(engine::PointerEvent&) override {}
    void OnSelect() override {}

    bool _isDebugButton = false;
    String _clickSound = "ui_tap";
};
