// Locks on while the crosshair rests on the target's frame, and then fires the turret by itself.
#pragma once

#include "engine/sound/Sound.h"
#include "game/battle/targeting/WeaponAimingSystem.h"

class GuidedWeaponAimingSystem : public WeaponAimingSystem {
public:
    static inline bool AuxAutoFireEnabled = true;

    ~GuidedWeaponAimingSystem() override { StopSound(); }
    void Setup(const Ref<ShipBase>& ship, const Ref<UIPlayerShipHud>& shipHud) { _ship = ship, _shipHud = shipHud; }
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;
    void OnWeaponChange() override { Restart(); }
    void OnTargetChange() override { Restart(); }

    // The point of the target line that is closest to the source line; its origin when they are parallel.
    static Vec3 GetClosestPointToRay(Vec3 sourceOrigin, Vec3 sourceDirection, Vec3 targetOrigin, Vec3 targetDirection);

private:
    void LockOn();
    void FireTurretOnLock();
    void Restart();
    void StopSound();

    std::optional<engine::Playing> _loop; // the sound of locking on
};
