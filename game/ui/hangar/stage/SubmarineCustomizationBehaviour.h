// Keeps the one boat that the hangar shows: the active one, or another that a screen asks for. It lives as long as the
// game; the boat goes with every battle and comes back with the hangar.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "engine/core/Scenes.h"
#include "sharedlogic/layouts/FleetRecords.h"

class RuzivevedoModule;
class ShipBase;
class SubmarineCameraSwitcher;
class ZYV_ShipConstructor;

class SubmarineCustomizationBehaviour : public engine::Behaviour {
public:
    void LoadSubmarine(const Ref<S::SubmarineItem>& item);
    void LoadSubmarine(const String& submarineId);
    const Ref<ShipBase>& GetActiveShipBase() const { return _shipInstance; } // the boat on show, or none

protected:
    void OnStarted() override;

private:
    void DoLoadShip(const String& submarineId);
    void InstantiateShip(const String& submarineId);
    void ShowActive();
    void OnChangeSelectedSubmarineIndex(int32_t slotIndex);
    void OnSceneLoaded();
    void DropShip();

    Service<SubmarineCameraSwitcher> _cameraSwitcher;
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<ZYV_ShipConstructor> _shipConstructor;
    Ref<ShipBase> _shipInstance;
    bool _initialized = false; // a boat was shown at this visit of the hangar
};
