/*
 * Lists the fields of the two link components for the engine's component registration.
 */
#include "game/ui/bases/host/BasesLinksST.h"

#include "game/ui/bases/chart/MapViews.h"

namespace Keldrath {

COMPONENT(BasesRootCtx, FIELD(RootTf), FIELD(PiersTf), FIELD(BoatsPointsTf))
COMPONENT(BasesLinksST, FIELD(BasesRootCtx), FIELD(BasesMapVisualCtx))

} // namespace Keldrath
