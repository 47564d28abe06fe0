// The reload of one weapon as an arc beside the crosshair, with the weapon's range. It finds the local vessel's weapon
// by itself, also after a respawn.
#pragma once

#include "game/battle/hud/ship/UIReloading.h"

class Weapon;

class UICrosshairReloading : public UIReloading {
public:
    static constexpr float TOTAL_ANGLE = 74, SPACING_ANGLE = 2;
    bool MainWeapon = false; // else the turret

    void CreateBullets(int count, S::WeaponShootHandleType handleType) override;
    void UpdateReloadBar(std::span<const float> progress) override;
    void SetupDistance(float fireRange);

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    void Bind();

    Ref<engine::Text> _fireRangeText; // optional
    Ref<ShipSubsystemBase> _subsystem;
    Ref<Weapon> _weapon;
    Colour _baseBackgroundColor;
    float _bulletPercent = 0; // a bullet's arc, as a fill of its images
    LastShown<float> _range;
};
