// A mount on a vessel that holds one subsystem: a weapon or a module.
#pragma once

#include "engine/core/Component.h"

class ShipBase;
class ShipHardpointSystem;
class ShipSubsystemBase;

class ShipHardpoint : public engine::Component {
public:
    void Initialize(Ref<ShipHardpointSystem> system, Ref<ShipBase> ship, int sysbsystemId);

    // In place of what is there. No id, or one that no table knows, leaves the mount empty.
    void InstallSubsystem(const String& itemId);
    void ClearSubsystem();
    Ref<ShipSubsystemBase> GetCurrentSubsystem() const { return _subSystemInstance; } // or none
    const String& ItemId() const { return _itemId; }                                  // null when cleared
    int GetSubsystemId() const { return _subsystemId; }

    void AssignToLayer(const String& layer);
    bool CanEquipCategory(int category) const { return category == _equipType; } // of the older inventory
    bool CanEquip(const String&) const { return true; }

protected:
    void OnCreated() override;

private:
    static String TemplateNameOf(const String& itemId);

    Ref<ShipSubsystemBase> _testSubsystem; // set in the template, or none
    int _equipType = 0;
    Ref<ShipSubsystemBase> _subSystemInstance;
    Ref<ShipHardpointSystem> _hardpointSystem;
    Ref<ShipBase> _mainShip;
    int _subsystemId = -1;
    String _itemId;
};
