/*
 * Finds the model for a boat id, first among the map's own entries and failing that through the
 * ship constructor's reference.
 */
#include "game/ui/bases/dock/RuzivevedoMap.h"

#include "base/Container.h"
#include "game/battle/vessels/ZYV_ShipConstructor.h"

namespace Keldrath {

DATA(RuzivevedoMap, FIELD(RuzivevedoObjMap))

Ref<engine::Object> RuzivevedoMap::ModelOf(const String& itemId) const {
    if (const Ref<engine::Object>* own = RuzivevedoObjMap.Find(itemId)) return *own;
    return &ContainerHolder::Get().Resolve<ZYV_ShipConstructor>()->GetShipReference(itemId)->ShipRef()->Owner();
}

} // namespace Keldrath
