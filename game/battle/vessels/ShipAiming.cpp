// Targets, firing sector and colliders: the half of `ShipBase` that weapons and aiming ask.
#include "engine/maths/Maths.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/subsystems/ShipTurret.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/vessels/visuals/ShipAnimation.h"
#include "game/battle/weapons/Weapon.h"
#include "game/core/Utilities.h"

// ---- targets

void ShipBase::SetMainWeapon(const Ref<ShipSubsystemBase>& turret) {
    // Expects a `ShipTurret`, as its weapon is read at once.
    const Ref<Weapon>& weapon = turret.As<ShipTurret>()->WeaponRef;
    if (weapon == MainWeapon) return;
    MainWeapon = weapon;
    // For bots and disconnected players the weapon changes without a notice.
    if (!playerController->IsBot() && !playerController->DisconnectedPlayer())
        playerController->NotifyWeaponChanged(turret);
}

void ShipBase::SetTarget(const Ref<ShipBase>& target) {
    if (target == Target) return;
    Target = target;
    // With null, nothing counts as seen or in range, so every turret drops its old target. They
    // get the new one from the next `SearchTargetsRepeating`.
    SetTurretsTargets(nullptr);
}

void ShipBase::SearchTargetsRepeating() {
    if (!IsOnline) return;
    SetIsBattleMode(!!Target);
    SetTurretsTargets(Target);
}

void ShipBase::SetIsBattleMode(bool on) {
    // The state is stored even without an animation, and only a change of it starts or ends the
    // battle pose.
    if (std::exchange(_isBattleMode, on) == on || !ShipAnimation) return;
    on ? ShipAnimation->OnBattleStart() : ShipAnimation->OnBattleEnd();
}

// A turret keeps its target while the new one is seen but out of its range, or unseen but within it.
void ShipBase::SetTurretsTargets(const Ref<ShipBase>& target) {
    bool seen = target && target->_IsVisible;
    // Reaches to the nearest point of the target's collider, while the test of the fire range
    // below goes from position to position. The 0 for an unseen target is not used.
    float distance = seen ? target->MinDistanceToShip(Place().Position()) : 0;
    for (const Ref<ShipTurret>& turret : ShipTurrets) {
        const Weapon& weapon = *turret->WeaponRef;
        bool inRange = target && TargetInFireRange(target, weapon.FireRange());
        // With a fire range of 100 and an attack distance of 80, a target whose position is 90
        // away is taken if its hull is 75 away. At 85 the turret is cleared instead.
        if (seen && inRange)
            turret->SetTarget(distance <= weapon.GetWeaponAttackDistanceMax() ? target : nullptr);
        else if (!seen && !inRange)
            turret->SetTarget(nullptr);
    }
}

bool ShipBase::TargetInFireRange(const Ref<ShipBase>& target, float weaponFireRange) const {
    return Distance(target->Place().Position(), Place().Position()) <= weaponFireRange;
}

bool ShipBase::TargetInMinimumFireRange(const Ref<ShipBase>& target) {
    return TargetInFireRange(target, MinimumWeaponRange());
}

float ShipBase::MinimumWeaponRange() {
    // 0 stands for not yet worked out. The result is kept, so turrets that come later do not
    // change it.
    if (_minimumWeaponRange != 0) return _minimumWeaponRange;
    // A ship without a weapon in a defined slot stays at infinity, and then a target at any
    // distance passes `TargetInMinimumFireRange`.
    _minimumWeaponRange = std::numeric_limits<float>::infinity();
    for (const Ref<ShipTurret>& turret : ShipTurrets)
        if (turret->WeaponRef->SlotType() != Weapon::SlotTypes::Undefined)
            _minimumWeaponRange = std::min(_minimumWeaponRange, turret->WeaponRef->FireRange());
    return _minimumWeaponRange;
}

float ShipBase::MainWeaponRange() const { return MainWeapon ? MainWeapon->FireRange() : 0; }

void ShipBase::SetTurretsVisible(bool visible) {
    for (const Ref<ShipTurret>& turret : ShipTurrets) turret->Owner().SetActive(visible);
}

void ShipBase::RemoveAllTurrets() {
    // The list is emptied before the first turret is destroyed, so whatever reacts to that no
    // longer finds them in it.
    for (const Ref<ShipTurret>& turret : std::exchange(ShipTurrets, {}))
        if (turret) turret->Owner().Destroy();
}

void ShipBase::RemoveTurretAt(int index) {
    // The turret is only switched off and keeps its place, so the indices of the others stay
    // valid. An index outside the list does nothing.
    if (index >= 0 && index < std::ssize(ShipTurrets))
        ShipTurrets[static_cast<size_t>(index)]->Owner().SetActive(false);
}

// ---- firing sector

std::span<engine::Transform* const> ShipBase::GetPrimaryFirePoints() const {
    return _primaryWeaponFirePointsRoot->Children();
}

std::span<engine::Transform* const> ShipBase::GetSecondaryFirePoints() const {
    return _secondaryWeaponFirePointsRoot->Children();
}

float ShipBase::GetFiringSectorAngle() const {
    // The bonus widens the sector, from 90 to 108 degrees at 1.2, but not beyond the full circle.
    return MainWeapon ? std::clamp(MainWeapon->GetFiringSectorAngle() * _stats.FiringSectorBonus, 0.f, 360.f) : 0;
}

float ShipBase::GetFiringSectorRotation() const { return MainWeapon ? MainWeapon->GetFiringSectorRotation() : 0; }

bool ShipBase::IsValidFiringDirection(const Ref<Weapon>& weapon, Vec3 direction) const {
    if (!weapon) return false;
    // Goes the short way round: a sector turned to 170 and a direction at -170 are 20 degrees
    // apart, not 340.
    float aside = std::abs(engine::DeltaAngle(weapon->GetFiringSectorRotation(), GetSignedAimingAngle(direction)));
    // The sector spreads evenly around its middle, so half of it counts: 90 degrees with a bonus
    // of 1.2 allow less than 54 to either side.
    return aside < weapon->GetFiringSectorAngle() * 0.5f * _stats.FiringSectorBonus;
}

float ShipBase::GetSignedAimingAngle(Vec3 direction) const {
    Vec3 bow = Place().Forward();
    // Heights are dropped, so that a target above or below counts by its bearing alone. The
    // downward axis reverses the sign that the upward one would give.
    return engine::SignedAngle({direction.x, 0, direction.z}, {bow.x, 0, bow.z}, -Vec3::Up());
}

// ---- colliders

const std::vector<Ref<engine::Collider>>& ShipBase::ShipColliders() {
    // Collected on first use. Once the list is filled, colliders that are added later are missing
    // from it.
    if (_shipColliders.empty()) _shipColliders = All<engine::Collider>();
    return _shipColliders;
}

void ShipBase::SetShipColliders(bool enabled) {
    for (const Ref<engine::Collider>& collider : ShipColliders()) collider->SetEnabled(enabled);
}

bool ShipBase::ColliderIsDeckhouse(const Ref<engine::Collider>& collider) const {
    return collider && std::ranges::find(_deckhouseColliders, collider) != _deckhouseColliders.end();
}

float ShipBase::MinDistanceToShip(Vec3 worldPoint) const {
    return Distance(worldPoint, optimizeCollider->Closest(worldPoint));
}

// Along the collider's own axes.
static Vec3 HalfSizeOf(const engine::Collider& collider) {
    if (auto* box = dynamic_cast<const engine::BoxCollider*>(&collider)) return box->Size() / 2;
    auto* capsule = dynamic_cast<const engine::CapsuleCollider*>(&collider);
    if (!capsule) return collider.Bounds().half;
    // Starts with the radius on all axes, then the long one gets half the height: radius 2 and
    // height 20 give 2, 2 and 10.
    Vec3 half(capsule->Radius());
    half[static_cast<int>(capsule->Axis())] = capsule->Height() / 2;
    return half;
}

Rect ShipBase::CalculateScreenRect() const {
    Ref<engine::Camera> camera = Utilities::GetCamera();
    Vec3 half = HalfSizeOf(*optimizeCollider);
    Vec2 screen = engine::Screen::Size(), low(std::numeric_limits<float>::max()), high;
    for (int corner = 0; corner < 8; corner++) {
        // The three bits of the number choose the signs, so 0 to 7 reach every corner once. Number
        // 5, binary 101, gives (-1, 1, -1).
        Vec3 signs(corner & 1 ? -1 : 1, corner & 2 ? -1 : 1, corner & 4 ? -1 : 1);
        Vec3 point = camera->WorldToScreen(optimizeCollider->Place().ToWorld(half * signs));
        // The height is counted from the opposite edge of the screen: 300 of 1000 becomes 700.
        low = {std::min(low.x, point.x), std::min(low.y, screen.y - point.y)};
        high = {std::max(high.x, point.x), std::max(high.y, screen.y - point.y)};
    }
    // Keeps the frame usable for a distant ship and for one close by: on a screen 1600 wide it is
    // 160 to 800 wide.
    Vec2 size(std::clamp(high.x - low.x, screen.x / 10, screen.x / 2),
              std::clamp(high.y - low.y, screen.y / 10, screen.y / 2));
    // Clamping the size must not shift the middle: from 100 to 140 with a width of 160, the frame
    // starts at 40 and still centres on 120.
    Vec2 corner = (low + high - size) / 2;
    return {corner.x, corner.y, size.x, size.y};
}
