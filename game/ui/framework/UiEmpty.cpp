/*
 * Registers UiEmpty as a component, inside its namespace.
 */
#include "game/ui/framework/UiEmpty.h"

namespace Keldrath {
COMPONENT(UiEmpty)
}
