/*
 * Registers the menus' base class as a component without fields.
 */
#include "game/kit/framework/UiMenuBaseController.h"

namespace Keldrath {
COMPONENT(UiMenuBaseController)
}
