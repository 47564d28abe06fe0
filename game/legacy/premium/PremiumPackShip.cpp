#include "game/legacy/premium/PremiumPackShip.h"

#include "engine/render/Sprite.h"
#include "game/battle/vessels/ShipBase.h"
#include "sharedlogic/tables/PseudoDefinitions.h"

DATA(PremiumPackShip, FIELD(_shipRef), FIELD(_defaultCustomization), FIELD(_overrideEquipmentsList),
     FIELD(_overrideShipIcon), FIELD(_overrideName))

String PremiumPackShip::OverrideName() const {
    return _overrideName.IsNullOrEmpty() ? String() : "Ships/" + _overrideName;
}

bool PremiumPackShip::Validate() const {
    if (!IsEquipmentOverriden()) return true;
    // A vessel gets its id only when it is built, so the template's row is found by the template's name.
    Ref<ShipDef> row = Service<PseudoDefinitions>()->GetShipDef(_shipRef->Owner().Name());
    return row && row->TurretWeaponIds().size() == _overrideEquipmentsList.size();
}
