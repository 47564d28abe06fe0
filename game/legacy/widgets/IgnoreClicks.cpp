/*
 * Registers the two hit filters and the undrawn press target.
 */
#include "game/legacy/widgets/IgnoreClicks.h"

COMPONENT(IgnoreClicks)
COMPONENT(IgnoreUiRaycastWhenInactive)

namespace Keldrath {
COMPONENT(UIRaycastTarget, BASE(engine::Graphic))
}
