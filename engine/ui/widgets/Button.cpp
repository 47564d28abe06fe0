/*
 * Clicks from pointer and code both pass through Press, which checks Reacts.
 */
#include "engine/ui/widgets/Button.h"

namespace engine {

void Button::Press() {
    if (Reacts()) OnClick();
}

COMPONENT(Button, BASE(Control), FIELD(_tint), EVENT(OnClick, "click"), HANDLER(Press))

} // namespace engine
