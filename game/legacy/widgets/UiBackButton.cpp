/*
 * A click on it asks the Gui service to go back.
 */
#include "game/legacy/widgets/UiBackButton.h"

namespace Keldrath {
COMPONENT(UiBackButton)
}
