// Something to press. Its ancestors do not hear the press, so a button inside a card does not open the card.
#pragma once

#include "engine/ui/widgets/Control.h"

namespace engine {

class Button : public Control, public IPointerDown, public IPointerUp, public IPointerClick {
public:
    Event<> OnClick;
    void Press(); // clicks from code, if it could be clicked

    ::Colour Tint() const { return _tint; } // what its picture is multiplied with while it is held
    void SetTint(::Colour tint) { _tint = tint; }

protected:
    void OnPointerDown(PointerEvent&) override { ShowPressed(Reacts()); }
    void OnPointerUp(PointerEvent&) override { ShowPressed(false); }
    void OnPointerClick(PointerEvent&) override { Press(); }
};

} // namespace engine
