/*
 * Registers UiMenuBaseController as a component, inside its namespace.
 */
#include "game/ui/framework/UiMenuBaseController.h"

namespace Keldrath {
COMPONENT(UiMenuBaseController)
}
