/*
 * Registers UiBackButton as a component, with no fields or handlers listed.
 */
#include "game/kit/framework/UiBackButton.h"

namespace Keldrath {
COMPONENT(UiBackButton)
}
