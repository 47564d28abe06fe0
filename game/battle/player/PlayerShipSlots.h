// The boats in the player's hangar slots, as battle and shop code know them. Whoever starts a battle rebuilds the list
// first; that also saves each slot's serial code, which the local participant announces to the room.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"

class PseudoDefinitions;
class RuzivevedoModule;
class ZYV_ShipConstructor;
class ZYV_ShipReference;

struct OwnedShip {
    Ref<ZYV_ShipReference> Ship;
    int32_t ShipUniqueCode = 0; // the boat's serial id
    int32_t ShipExpirience = 0;
    List<String> EquipmentList; // its weapons
    bool Destroyed = false;
};

class ShipSlotReference : public Referable {
public:
    static String KeyOf(int slotIndex) { return Format("SLOT_SHIP_CODE{}", slotIndex); }

    int32_t OwnedShipCode = -1; // -1: empty
    int SlotIndex() const;      // -1 when it is none of the player's slots
    void SetShipCode(int32_t ownedShipCode);
};

class PlayerShipSlots : public engine::Behaviour {
public:
    static Ref<PlayerShipSlots> Instance() { return ContainerHolder::Get().Resolve<PlayerShipSlots>(); }

    List<OwnedShip> OwnedShips;
    List<Ref<ShipSlotReference>> ShipSlots; // set in the template

    void GenerateOwnedShips();
    void AddShip(const String& shipName, int32_t shipCode, int32_t exp, const List<String>& equipmentList);

protected:
    void OnCreated() override { GenerateOwnedShips(); }

private:
    Service<ZYV_ShipConstructor> _shipConstructor;
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<PseudoDefinitions> _defs;
};
