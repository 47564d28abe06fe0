/*
 * Shows one weapon's reload as an arc of bullets. While no subsystem is held, OnFrame calls Bind,
 * which looks for the global player's turret and builds the bullets once its weapon has a
 * definition. From then on each frame passes the reload progress to the bullets and the range to
 * the text. Shots reported by Weapon::ProjectileShot flash the bullet with the same index.
 */
#include "game/battle/hud/ship/UICrosshairReloading.h"

#include "engine/maths/Maths.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/battle/hud/ship/UIBulletReloading.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/subsystems/ShipTurret.h"
#include "game/battle/vessels/ShipHardpoint.h"
#include "game/battle/vessels/ShipHardpointSystem.h"
#include "game/battle/weapons/Weapon.h"

COMPONENT(UICrosshairReloading, BASE(UIReloading), FIELD(MainWeapon), FIELD(_fireRangeText))

namespace {

constexpr float ArcStart = 53;     // degrees clockwise from where the images' fill begins
constexpr float FreshShot = 0.05f; // the share of the reload in which a bullet swells

void PutOnArc(engine::Transform& place, float degrees) {
    // Everything sits on the same centre; the rotation alone spreads it along the arc.
    place.SetLocalPosition({});
    place.SetLocalRotation(Quat::About(-Vec3::Forward(), ArcStart + degrees));
}

} // namespace

void UICrosshairReloading::CreateBullets(int count, S::WeaponShootHandleType handleType) {
    bool first = _bullets.empty();
    UIReloading::CreateBullets(count, handleType);
    if (_bullets.empty()) return;
    // Read just when there were no bullets before, because UpdateReloadBar later tints the
    // backgrounds and a tinted one must not become the base colour.
    if (first) _baseBackgroundColor = _bullets[0]->BackgroundImage->Colour();

    auto bullets = static_cast<float>(_bullets.size());
    // Four bullets leave three gaps of 2 degrees, so each gets (74 - 6) / 4 = 17 degrees. They
    // begin at 0, 19, 38 and 57, and the last one ends at 74.
    float angle = (TOTAL_ANGLE - SPACING_ANGLE * (bullets - 1)) / bullets;
    _bulletPercent = angle / 360;
    for (float i = 0; const Ref<UIBulletReloading>& bullet : _bullets) {
        PutOnArc(bullet->Place(), (angle + SPACING_ANGLE) * i++);
        for (const auto& image : {bullet->FireImage, bullet->BackgroundImage, bullet->ReloadImage})
            image->SetFill(_bulletPercent);
        bullet->FireImage->SetAlpha(0);
    }
    // Separators split the whole arc by `count`, gaps included: for four they stand at 18.5, 37
    // and 55.5 degrees. The lower bound of 1 keeps a zero count from dividing.
    for (float j = 1; const Ref<engine::Transform>& separator : _separators)
        PutOnArc(*separator, TOTAL_ANGLE / static_cast<float>(std::max(count, 1)) * j++);
}

void UICrosshairReloading::UpdateReloadBar(std::span<const float> progress) {
    for (size_t i = 0; i < std::min(_bullets.size(), progress.size()); i++) {
        UIBulletReloading& bullet = *_bullets[i];
        // A bullet just fired is 3% larger and shrinks to normal by 5% of its reload: progress 0
        // gives 1.03, 0.025 gives 1.015.
        Vec3 scale(1 + 0.03f * (1 - engine::Clamp01(progress[i] / FreshShot)));
        if (bullet.Place().LocalScale() != scale) bullet.Place().SetLocalScale(scale);
        bullet.BackgroundImage->SetColour(progress[i] < FreshShot ? bullet.ReloadColor : _baseBackgroundColor);
        bullet.Show(progress[i], _bulletPercent);
    }
}

void UICrosshairReloading::SetupDistance(float fireRange) { // a unit is two metres
    if (_fireRangeText && _range.Becomes(fireRange)) _fireRangeText->SetText(Format("{:.0f}", fireRange * 2));
}

void UICrosshairReloading::OnEnabled() {
    Weapon::ProjectileShot.Subscribe(this, [this](const auto&, const Ref<ShipSubsystemBase>& turret, int shot) {
        // The event also reports other turrets, and shots may come before Bind has found one.
        if (_subsystem && turret == _subsystem && shot >= 0 && shot < std::ssize(_bullets))
            _bullets[shot]->SplashFire(_bullets[shot]->ReloadColor, 0.5f);
    });
}

void UICrosshairReloading::OnDisabled() { Weapon::ProjectileShot.Unsubscribe(this); }

void UICrosshairReloading::OnFrame() {
    if (!_subsystem) return Bind();
    UpdateReloadBar(_subsystem->GetAmmoReloadTimesNormalized());
    SetupDistance(_weapon->FireRange());
}

void UICrosshairReloading::Bind() {
    const Ref<PlayerController>& player = PlayerController::GlobalPlayer;
    if (!player || !player->Ship() || !player->HardpointSystem()) return;
    Ref<ShipHardpoint> hardpoint = player->HardpointSystem()->GetHardpointById(MainWeapon ? 0 : 1);
    auto* turret = dynamic_cast<ShipTurret*>(hardpoint ? hardpoint->GetCurrentSubsystem().TryGet() : nullptr);
    // Nothing is stored until the definition is there, so OnFrame tries again next frame and can
    // rely on `_weapon` whenever `_subsystem` is set.
    if (!turret || !turret->WeaponRef->Def) return;
    _subsystem = turret;
    _weapon = turret->WeaponRef;
    CreateBullets(_weapon->Def->PjlInBurst(), _weapon->Def->HandleType());
}
