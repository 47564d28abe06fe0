/*
 * Rebuilds the list of owned boats from the fleet module and deals them out to the hangar slots in
 * list order. GenerateOwnedShips clears the list, adds each known boat through AddShip, and then
 * has every slot store its code both in memory and in the saved preferences.
 */
#include "game/battle/player/PlayerShipSlots.h"

#include "game/battle/vessels/ZYV_ShipConstructor.h"
#include "game/core/PlayerPrefsExtended.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/tables/PseudoDefinitions.h"

DATA(ShipSlotReference, FIELD(OwnedShipCode))
COMPONENT(PlayerShipSlots, FIELD(ShipSlots))

int ShipSlotReference::SlotIndex() const {
    return PlayerShipSlots::Instance()->ShipSlots.FindIndex([this](const auto& slot) { return slot.TryGet() == this; });
}

void ShipSlotReference::SetShipCode(int32_t ownedShipCode) {
    OwnedShipCode = ownedShipCode;
    PlayerPrefsExtended::SetInt(KeyOf(SlotIndex()), ownedShipCode);
}

void PlayerShipSlots::GenerateOwnedShips() {
    OwnedShips.Clear();
    for (const Ref<S::SubmarineItem>& boat : _ruzivevedoModule->GetAllRuzivevedo(false)) {
        if (!_ruzivevedoModule->Knows(boat)) continue;
        Ref<S::ShipDef> def = _defs->GetShipDef(boat->ItemId);
        AddShip(boat->ItemId, boat->SerialId, 0, def ? List<String>(def->TurretWeaponIds()) : nullptr);
    }
    // Slots beyond the last boat get -1, so no older code survives in them: with 2 boats and 4
    // slots, the slots 2 and 3 become empty.
    for (int i = 0; i < ShipSlots.Count(); i++)
        ShipSlots[i]->SetShipCode(i < OwnedShips.Count() ? OwnedShips[i].ShipUniqueCode : -1);
}

void PlayerShipSlots::AddShip(const String& shipName, int32_t shipCode, int32_t exp,
                              const List<String>& equipmentList) {
    Ref<ZYV_ShipReference> reference = _shipConstructor->GetShipReference(shipName);
    if (!reference) throw Error("cant find ship reference: " + shipName.Std());
    OwnedShips.Add({reference, shipCode, exp, equipmentList ? equipmentList : List<String>()});
}
