/*
 * Registers UiBackButton as a component, inside its namespace.
 */
#include "game/ui/framework/UiBackButton.h"

namespace Keldrath {
COMPONENT(UiBackButton)
}
