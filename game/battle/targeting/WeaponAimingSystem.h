// Measures how long and how steadily the main weapon was held on a target, as a timer from 0 to 1 that travels with
// every shot. A participant holds one of each kind as a record of its template, and uses the guided one.
#pragma once

#include "engine/maths/Curve.h"

class ShipBase;
class UIPlayerShipHud;

class WeaponAimingSystem {
public:
    float AimingSpeedScale = 1; // a leak slows it

    virtual ~WeaponAimingSystem() = default;
    virtual void OnEnable() = 0;
    virtual void OnDisable() = 0;
    virtual void Update() = 0;
    virtual void OnWeaponChange() {}
    virtual void OnTargetChange() {}
    virtual Vec3 ProcessTargetPoint(Vec3 point) const { return point; }
    virtual float GetAimingTimer() const { return _aimingTimer; }

protected:
    float FillRate() const; // a second, before the scales
    float GainOfFrame() const;

    engine::Curve _timerToSpeedCurve = engine::Curve::Lines({{0, 1}, {1, 1}});
    float _timerToSpeedCurveCoeff = 2;

    Ref<ShipBase> _ship;
    Ref<UIPlayerShipHud> _shipHud; // of the local player only
    float _aimingTimer = 0;
};
