/*
 * Registers the pair of colours as data with two named fields.
 */
#include "game/legacy/widgets/StateColour.h"

#include "engine/core/Class.h"

namespace TavrinLib::UI {

DATA(StateColour, FIELD(normal), FIELD(selected))

} // namespace TavrinLib::UI
