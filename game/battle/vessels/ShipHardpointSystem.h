// Numbers the mounts of a vessel from 0, in the order of the template. An equipment slot is the mount of its number.
#pragma once

#include "game/battle/vessels/ShipHardpoint.h"

class ShipHardpointSystem : public engine::Component {
public:
    bool InstantiateTestSubsystems = true;

    void InitializeAllHardpoints();
    const std::vector<Ref<ShipHardpoint>>& Hardpoints() const { return _hardpoints; } // by number
    Ref<ShipHardpoint> GetHardpointById(int id) const;                                // or none
    int GetHardpointIdxBySubsystem(const Ref<ShipSubsystemBase>& subsystem) const;    // or -1
    std::vector<String> GetDefaultEquipment() const;
    const Ref<engine::Transform>& HardpointsRoot() const { return _hardpointsRoot; }

protected:
    void OnCreated() override { InitializeAllHardpoints(); }

private:
    Ref<ShipBase> _mainShip;                // set in the template
    Ref<engine::Transform> _hardpointsRoot; // the same
    std::vector<Ref<ShipHardpoint>> _hardpoints;
};
