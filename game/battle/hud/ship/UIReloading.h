// Shows how far a weapon has reloaded: one bullet a shot where shots reload one by one, else one bar with separators.
// It grows to the largest count that it was built for, and never shrinks.
#pragma once

#include "game/battle/hud/HudParts.h"
#include "sharedlogic/tables/TableEnums.h"

#include <span>

class UIBulletReloading;

class UIReloading : public engine::Behaviour {
public:
    virtual void CreateBullets(int count, S::WeaponShootHandleType handleType);
    virtual void UpdateReloadBar(std::span<const float> progress); // of each shot, 0 to 1

protected:
    std::vector<Ref<engine::Transform>> _separators;
    std::vector<Ref<UIBulletReloading>> _bullets;

private:
    Ref<engine::UiTransform> _separatorsContainer, _bulletsContainer;
    Ref<engine::Object> _bulletPrefab, _separatorPrefab;
    S::WeaponShootHandleType _currenWeaponHandleType = S::WeaponShootHandleType::BURST;
};

// The same, on a weapon's button.
class UIWeaponReloading : public UIReloading {};
