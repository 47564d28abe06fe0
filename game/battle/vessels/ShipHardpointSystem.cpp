/*
 * Gathers the mounts below the root once at creation and numbers them by their place in that list,
 * which the lookups then read, so a mount added later stays unknown until InitializeAllHardpoints
 * runs again.
 */
#include "game/battle/vessels/ShipHardpointSystem.h"

#include "game/battle/vessels/ShipBase.h"

COMPONENT(ShipHardpointSystem, FIELD(_mainShip), FIELD(_hardpointsRoot),
          FIELD(InstantiateTestSubsystems, "instantiateTestSubsystems"))

void ShipHardpointSystem::InitializeAllHardpoints() {
    _hardpoints = _hardpointsRoot->All<ShipHardpoint>(engine::Down);
    int number = 0;
    for (const Ref<ShipHardpoint>& hardpoint : _hardpoints) hardpoint->Initialize(this, _mainShip, number++);
}

Ref<ShipHardpoint> ShipHardpointSystem::GetHardpointById(int id) const {
    return id >= 0 && id < std::ssize(_hardpoints) ? _hardpoints[static_cast<size_t>(id)] : nullptr;
}

int ShipHardpointSystem::GetHardpointIdxBySubsystem(const Ref<ShipSubsystemBase>& subsystem) const {
    auto found = std::ranges::find(_hardpoints, subsystem, &ShipHardpoint::GetCurrentSubsystem);
    // Empty mounts hold null, so a null subsystem would match the first of them. The test turns
    // that into -1.
    return subsystem && found != _hardpoints.end() ? (*found)->GetSubsystemId() : -1;
}

std::vector<String> ShipHardpointSystem::GetDefaultEquipment() const { return _mainShip->GetDefaultEquimpent(); }
