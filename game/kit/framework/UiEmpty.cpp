/*
 * Registers UiEmpty, which adds nothing to Behaviour, as a component.
 */
#include "game/kit/framework/UiEmpty.h"

namespace Keldrath {
COMPONENT(UiEmpty)
}
