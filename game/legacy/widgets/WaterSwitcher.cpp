/*
 * Activates the first target at start and leaves the others as they are.
 */
#include "game/legacy/widgets/WaterSwitcher.h"

namespace Keldrath {

COMPONENT(WaterSwitcher, FIELD(targets))

void WaterSwitcher::OnStarted() { targets.First()->SetActive(true); }

} // namespace Keldrath
