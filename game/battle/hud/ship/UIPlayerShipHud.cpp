/*
 * Drives the display of the player's own vessel: health, hit marker, crosshairs, warnings, status
 * icons and aim mode. Setup must come first, as it supplies the player that OnShipLoaded measures;
 * until that has run, the collision and aground warnings stay off. UpdateHud then refreshes the
 * display on each camera targeting event, while hits, shots, statuses and weapon changes arrive
 * through separate calls. TriggerAiming flips the aim mode and ends in SetTargetingHud, which
 * picks the crosshairs from both the mode and the current weapon.
 */
#include "game/battle/hud/ship/UIPlayerShipHud.h"

#include "engine/maths/Maths.h"
#include "engine/maths/Smooth.h"
#include "engine/physics/Physics.h"
#include "engine/platform/Device.h"
#include "engine/render/MeshRenderer.h"
#include "engine/sound/Sound.h"
#include "engine/templates/Templates.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/battle/cameras/CameraTargetingControl.h"
#include "game/battle/controls/InputHandler.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/hud/ship/UIPlayerTargetingHud.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/player/PlayerStatusController.h"
#include "game/battle/subsystems/ShipTurret.h"
#include "game/battle/targeting/UIDefaultAimingHud.h"
#include "game/battle/targeting/UIGuidedWeaponAimingHud.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/weapons/Weapon.h"
#include "game/core/Tag.h"
#include "game/kit/framework/ScreenFade.h"

COMPONENT(UIPlayerShipHud, FIELD(_shipHealthText), FIELD(_shipHealthSliderSimple), FIELD(_shipHealedHealthSlider),
          FIELD(_alernessDanger), FIELD(_shipCrosshairElements), FIELD(_aimButtonPlusIcon), FIELD(_aimButtonMinusIcon),
          FIELD(_shipCrosshairHitEffect), FIELD(_shipCrosshairZoomEffect), FIELD(_depressurizationStatusIcon),
          FIELD(_fireStatusIcon), FIELD(_turbineMalfunctionStatusIcon), FIELD(_invulnerabilityStatusIcon),
          FIELD(_spottedNotification), FIELD(_aimButton), FIELD(_shipIndicator), FIELD(_defaultShipAvatar),
          FIELD(_collisionWarning), FIELD(_agroundWarning), FIELD(_centerPoint), FIELD(_crosshairPrimary),
          FIELD(_crosshairSecondary), FIELD(_primaryWeaponCrosshair), FIELD(_secondaryWeaponCrosshair),
          FIELD(_shootingCrosshair), FIELD(_crosshairAimingMode), FIELD(_crosshairReloading), FIELD(_primaryWeaponHit),
          FIELD(_secondaryWeaponHit), FIELD(_defaultAimingHud), FIELD(_guidedWeaponAimingHud),
          FIELD(_defaultTargetingHud), FIELD(_guidedTargetingHud), FIELD(_forecastTime), HANDLER(TriggerAiming))

namespace {
constexpr Colour HudGreen = Colour::Hex(0x9BF08A), HudYellow = Colour::Hex(0xF2C14E), HudRed = Colour::Hex(0xFF5A50);
constexpr float HullWarning = 0.6f, HullDanger = 0.3f;
} // namespace

void UIPlayerShipHud::OnCreated() {
    if (engine::Device::TouchPressure) _aimButton->SetActive(false); // a firm press aims there
    _spottedNotification->SetAlpha(0);
    _defaultAimingHud->SetActive(false);
    _collisionWarning->SetActive(false);
    _shootingCrosshair->SetActive(false);
}

void UIPlayerShipHud::OnEnabled() {
    CameraTargetingControl::OnCameraTargetingLateUpdate.Subscribe(this, &UIPlayerShipHud::UpdateHud);
    Weapon::ProjectileShot.Subscribe(this, [this](const auto& shooter, const auto&, int) { OnWeaponShoot(shooter); });
}

void UIPlayerShipHud::OnDisabled() {
    CameraTargetingControl::OnCameraTargetingLateUpdate.Unsubscribe(this);
    Weapon::ProjectileShot.Unsubscribe(this);
}

void UIPlayerShipHud::Setup(const Ref<PlayerController>& player, const Ref<PlayerTargetableSearcher>& searcher) {
    _player = player;
    _playerSearcher = searcher;
    _defaultAimingHud->SetPlayer(player);
    _defaultTargetingHud->Setup(player, this);
    _guidedTargetingHud->Setup(player, this);
}

void UIPlayerShipHud::OnShipLoaded(const Ref<engine::Sprite>&) {
    Vec3 half = _player->Ship()->ShipHull->WorldBounds().half;
    // Both measures are half extents: a hull with halves (1, 1.5, 8) gets a length of 8 and a
    // radius of 1.
    _shipLength = std::max({half.x, half.y, half.z});
    _shipRadius = std::min({half.x, half.y, half.z});
    _layerMask = engine::Layers::Of("Foreground", "ShipLayer");
    // Set last, since it lets UpdateHud use the measures above.
    _isShipReady = true;
}

void UIPlayerShipHud::ResetHud() {
    ScreenFade::FadeOut(0.3f, 1, false);
    ResetAimingState();
}

void UIPlayerShipHud::InstantiateBoatAvatar(const Ref<ShipBase>& ship) {
    // The avatar is built once; later calls keep the one that is there.
    if (_shipAvatar) return;
    String own = Format("SubmarineAvatars/{}_Avatar", ship->ScreenName());
    // A vessel without a template of its own gets the default avatar.
    Ref<engine::Object> avatar = engine::Templates::Exists(own) ? engine::Templates::Load(own) : _defaultShipAvatar;
    _shipAvatar = avatar->Copy({.parent = _shipIndicator});
    _shipAvatar->Place().SetLocalPosition({});
    _shipAvatar->Place().SetLocalScale(Vec3(10));
    _shipAvatar->Place().SetLocalEuler({0, -90, 0});
    _shipAvatar->SetLayer(_shipIndicator->Layer());
}

// ---- each frame

void UIPlayerShipHud::UpdateHud() {
    bool hasShip = _player && _player->Ship(), aiming = IsAiming();
    if (hasShip) UpdateHealth();
    UpdateHitMarker();
    if (_playerSearcher) UpdateCrosshair();
    // The cast comes last in the chain, so physics is asked only while aiming with a measured
    // vessel.
    _collisionWarning->SetActive(aiming && hasShip && _isShipReady && IsOnCollisionCourse());
    _agroundWarning->SetActive(hasShip && _isShipReady && IsAground());
    for (UIPlayerTargetingHud* targeting : {&*_defaultTargetingHud, &*_guidedTargetingHud})
        if (targeting->Owner().IsActive()) targeting->UpdateIsAiming(aiming);
}

void UIPlayerShipHud::UpdateHealth() {
    startHealth = _player->Ship()->Fireable()->HealthMax;
    float share = _player->GetHealthProcent();
    int health = engine::RoundToInt(share * static_cast<float>(startHealth));
    if (_health.Becomes({health, startHealth})) _shipHealthText->SetText(Format("{}/{}", health, startHealth));

    // The bounds belong to the worse colour: exactly 0.6 is yellow and exactly 0.3 is red, the
    // same point at which the danger sign below comes on.
    Colour colour = share > HullWarning ? Colour() : share > HullDanger ? HudYellow : HudRed;
    _shipHealthText->SetColour(colour);
    _shipHealthSliderSimple->SetColour(colour);
    _shipHealthSliderSimple->SetFill(share);
    _shipHealedHealthSlider->SetFill(_player->GetHealPercent());
    _alernessDanger->Owner().SetActive(share <= HullDanger);
}

void UIPlayerShipHud::UpdateHitMarker() {
    // Written before the early return, so the frame after the marker has run out still sets its
    // alpha to 0.
    _shipCrosshairHitEffect->SetColour(Colour(1, 0, 0, std::max(_hitLightning, 0.f)));
    if (_hitLightning <= 0) return;
    _hitLightning -= 2 * engine::Time::Delta;
    // A hit counts down from 1 at 2 a second, so it lasts half a second. The scale falls from
    // about 1.5 to 0.75 in the first half of that and then holds while the alpha goes on fading.
    _shipCrosshairHitEffect->Place().SetLocalScale(Vec3(std::max(_hitLightning, 0.5f) * 1.5f));
}

void UIPlayerShipHud::UpdateCrosshair() {
    _zoomEffectAlpha = engine::Smooth(_zoomEffectAlpha, IsAiming() ? 1 : 0, _zoomEffectAlphaRef, 0.1f);
    // Smoothing only creeps towards 0, so the effect is switched off below a small threshold.
    _shipCrosshairZoomEffect->Owner().SetActive(_zoomEffectAlpha > 0.05f);
    _shipCrosshairZoomEffect->SetAlpha(_zoomEffectAlpha);

    const ::InputHandler& input = *InputHandler();
    bool firm = input.Is3dTouchActive();
    // Acts on a change of pressure, and only if the mode doesn't match it yet. Pressing firmly
    // while not aiming enters the mode and easing off leaves it, but a mode already switched by
    // the button is not flipped back.
    if (engine::Device::TouchPressure && input.IsAimingActive() && firm != wasForceTouch && firm != IsAiming())
        TriggerAiming();
    // Kept every frame, so a press that is held counts as one change.
    wasForceTouch = firm;

    // Without an aim point the centre mark stays where it was.
    if (std::optional<Vec2> point = UIPlayerTargetingHud::AimPoint(*_player)) _centerPoint->Place().SetPosition(*point);
}

bool UIPlayerShipHud::IsOnCollisionCourse() const {
    Vec3 velocity = _player->Movement()->GetApproximateVelocity(), at = _player->Place().Position();
    // Below 0.01 units a second there is no usable direction to cast along.
    if (velocity.LengthSquared() < 1e-4f) return false;
    // The capsule's round ends add the radius again, so it is taken off here: length 8 and radius
    // 1 put the centres 7 from the middle and the tips at 8.
    Vec3 toBow = _player->Ship()->Place().Forward() * (_shipLength - _shipRadius);
    // The hull's shape is swept along the velocity for as far as it gets in the forecast time: 5
    // units a second over 3 seconds looks 15 units ahead.
    return engine::Physics::Capsule(at + toBow, at - toBow, _shipRadius, velocity.Normalized(),
                                    velocity.Length() * _forecastTime, _layerMask, engine::Triggers::Ignore)
        .has_value();
}

// Rocks or the bottom hold the boat, though its engines push.
bool UIPlayerShipHud::IsAground() {
    constexpr float Patience = 2, Standstill = 10; // seconds; tenths of a unit a second
    const PlayerMovement& movement = *_player->Movement();
    // Held means that the drive is set but the boat makes less than one unit a second, forwards or
    // backwards. A turbine malfunction explains the standstill by itself and so doesn't count.
    bool isHeld = !_player->IsDead() && movement.GetNormalizedShipSpeed() != 0 &&
                  std::abs(movement.GetSpeed()) < Standstill &&
                  !_player->PlayerStatusController()->IsActive(StatusType::TurbineMalfunction);
    // This moves along while the boat is free and stops when it is held, so the difference is the
    // time held. Last free at 100, the warning comes just after 102 and ends with the first free
    // frame.
    if (!isHeld) _freeUntil = engine::Time::Game;
    return engine::Time::Game - _freeUntil > Patience;
}

// ---- aim mode

Ref<InputHandler> UIPlayerShipHud::InputHandler() const {
    // Looked up by tag on first use and again whenever the reference is empty.
    if (!_inputHandler) _inputHandler = TagRegistry::GetObjectByTag<::InputHandler>("HudInput");
    return _inputHandler;
}

bool UIPlayerShipHud::IsAiming() const { return InputHandler()->_aimTrigger.Triggered(); }

void UIPlayerShipHud::TriggerAiming() {
    // Flips the mode and keeps the new value; SetTargetingHud at the end reads the member, so this
    // has to come first.
    bool aims = _isGoingToSniperMode = !_isGoingToSniperMode;
    // IsAiming reads this trigger, so it is set before the sound is chosen.
    InputHandler()->_aimTrigger.SetTrue();
    engine::Sound::Play(IsAiming() ? "sniper_mode_02" : "sniper_mode_01");
    _player->OnTriggerAiming(aims);
    _crosshairReloading->SetLocalScale(Vec3(aims ? 1.5f : 1));
    _crosshairAimingMode->SetActive(aims);
    for (const auto& icon : _aimButtonMinusIcon) icon->SetEnabled(aims);
    for (const auto& icon : _aimButtonPlusIcon) icon->SetEnabled(!aims);
    SetTargetingHud(_currentActiveSubsystem);
}

void UIPlayerShipHud::ResetAimingState() {
    // Leaving through TriggerAiming also puts back the icons, the scale and the crosshairs. It
    // sets the trigger, which is why the trigger is cleared afterwards.
    if (_isGoingToSniperMode) TriggerAiming();
    InputHandler()->_aimTrigger.SetFalse();
}

// ---- what the participant tells

void UIPlayerShipHud::SetTargetingHud(const Ref<ShipSubsystemBase>& subsystem) {
    // Remembered even if it is no turret, since TriggerAiming passes it in again; the crosshairs
    // then stay as they are.
    _currentActiveSubsystem = subsystem;
    auto* turret = dynamic_cast<ShipTurret*>(subsystem.TryGet());
    if (!turret) return;
    bool secondary = turret->WeaponRef->Def->UseSecondaryFirePoints();
    _crosshairPrimary->SetActive(!secondary);
    _crosshairSecondary->SetActive(secondary);
    // Aim mode hides both weapon crosshairs, whichever weapon is active.
    _primaryWeaponCrosshair->SetActive(!secondary && !_isGoingToSniperMode);
    _secondaryWeaponCrosshair->SetActive(secondary && !_isGoingToSniperMode);
    _shipCrosshairHitEffect->SetSprite(secondary ? _secondaryWeaponHit : _primaryWeaponHit);
}

void UIPlayerShipHud::SetIsDirectionValid(bool valid) {
    Colour colour = valid ? HudGreen : HudRed;
    for (const auto& element : _shipCrosshairElements) element->SetColour(colour);
    _defaultAimingHud->SetAimingCircleColor(colour);
}

void UIPlayerShipHud::SetStatusIconActive(StatusType statusType, bool active) {
    switch (statusType) {
    case StatusType::Depressurization: return _depressurizationStatusIcon->Owner().SetActive(active);
    case StatusType::Fire: return _fireStatusIcon->Owner().SetActive(active);
    case StatusType::TurbineMalfunction: return _turbineMalfunctionStatusIcon->Owner().SetActive(active);
    case StatusType::Invulnerability: return _invulnerabilityStatusIcon->Owner().SetActive(active);
    // Statuses without an icon are refused, so a caller must pass one of the four above.
    default: throw std::out_of_range("statusType");
    }
}

void UIPlayerShipHud::OnHitTarget() {
    engine::Sound::Play("hit_bell");
    // Sets the countdown of UpdateHitMarker back to full, so a second hit restarts the marker.
    _hitLightning = 1;
}

void UIPlayerShipHud::OnWeaponShoot(const Ref<PlayerController>& shooter) {
    if (!shooter || !shooter->IsGlobalPlayer()) return;
    // The earlier pulse would otherwise finish during this one and hide the crosshair too soon.
    _shotPulse.Kill();
    _shootingCrosshair->SetActive(true);
    _shootingCrosshair->Place().SetLocalScale(Vec3(1.2f));
    _shotPulse = engine::Tween::Scale(_shootingCrosshair, Vec3(1), 0.25f).OnDone(this, [this] {
        _shootingCrosshair->SetActive(false);
    });
}

void UIPlayerShipHud::NotifyWasSpotted() { StartRoutine(FlashSpotted()); }

engine::Routine UIPlayerShipHud::FlashSpotted() {
    constexpr float Length = 4;
    for (float time = 0; time < Length;) {
        time += engine::Time::Delta;
        // Half a sine wave: 0 at the start, 1 after two seconds, back to 0 after four. The last
        // step can overshoot, and the absolute value keeps the alpha from going negative: 4.02
        // seconds gives about 0.016.
        _spottedNotification->SetAlpha(std::abs(std::sin(time / Length * Pi)));
        co_await engine::NextFrame();
    }
}
