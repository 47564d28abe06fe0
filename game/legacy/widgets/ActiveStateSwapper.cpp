/*
 * Switches the two objects in opposite ways; either one may be left unset.
 */
#include "game/legacy/widgets/ActiveStateSwapper.h"

COMPONENT(ActiveStateSwapper, FIELD(_off), FIELD(_on), HANDLER(SwapToValue))

void ActiveStateSwapper::SwapToValue(bool value) {
    if (_on) _on->SetActive(value);
    if (_off) _off->SetActive(!value);
}
