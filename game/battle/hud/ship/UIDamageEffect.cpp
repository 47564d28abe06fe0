/*
 * Lights up when the vessel is hit and fades again. AddDamage remembers the attacker, then colours
 * the arrow and the one edge image that best matches the direction from the camera. OnFrame needs
 * a player from SetPlayer; it fades the images, turns the arrow while it is visible and switches
 * the overlay for a weak hull.
 */
#include "game/battle/hud/ship/UIDamageEffect.h"

#include "engine/core/Time.h"
#include "engine/maths/Maths.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/ui/widgets/Image.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/core/Utilities.h"

COMPONENT(UIDamageEffect, FIELD(_lowHpIndicator), FIELD(_damageImage), FIELD(_directionalDamageIndicator),
          FIELD(_leftDamageIndicator), FIELD(_rightDamageIndicator), FIELD(_upDamageIndicator),
          FIELD(_downDamageIndicator), FIELD(_directionalDamageIndicatorRoot), FIELD(_frontDamageColor),
          FIELD(_backDamageColor), FIELD(_hpWarningPercent), FIELD(_fadeKoef))

void UIDamageEffect::AddDamage(const Ref<PlayerController>& attacker, float normalizedAmount) {
    // Stored first, because the colour and the side below are both worked out from it.
    _lastAttacker = attacker;
    if (!Utilities::GetCamera()) return;
    Colour colour = GetDamageColor();
    // A weaker hit starts fainter and so vanishes sooner: alpha 0.5 at the default fade of 0.35 a
    // second lasts about 1.4 seconds. The new colour replaces what was left of the last hit.
    colour.a *= normalizedAmount;
    _directionalDamageIndicator->SetColour(colour);
    if (Ref<engine::Image> side = GetDamageIndicator()) side->SetColour(colour);
}

Vec3 UIDamageEffect::GetDirectionToAttacker() const {
    if (!_lastAttacker) return Vec3::Forward();
    const Ref<ShipBase>& ship = _lastAttacker->Ship(); // its torpedo may have outlived it
    Vec3 attacker = ship ? ship->ShipHull->Place().Position() : _lastAttacker->Place().Position();
    return (attacker - Utilities::GetCamera()->Place().Position()).Normalized();
}

Ref<engine::Image> UIDamageEffect::GetDamageIndicator() const {
    // In the camera's own axes the largest part wins: (0.8, 0.1, -0.59) lights the right edge.
    // Ahead and behind share `_damageImage`, hence the absolute z.
    Vec3 seen = Utilities::GetCamera()->Place().DirectionToLocal(GetDirectionToAttacker());
    const std::pair<float, Ref<engine::Image>> sides[] = {{seen.y, _upDamageIndicator},
                                                          {-seen.y, _downDamageIndicator},
                                                          {-seen.x, _leftDamageIndicator},
                                                          {seen.x, _rightDamageIndicator},
                                                          {std::abs(seen.z), _damageImage}};
    auto best = std::ranges::max_element(sides, {}, [](const auto& side) { return side.first; }); // the first of equals
    return best->first > 0 ? best->second : Ref<engine::Image>();
}

Colour UIDamageEffect::GetDamageColor() const {
    // An unknown attacker counts as in front; one exactly to the side counts as behind.
    bool front = !_lastAttacker || Dot(Utilities::GetCamera()->Place().Forward(), GetDirectionToAttacker()) > 0;
    return front ? _frontDamageColor : _backDamageColor;
}

void UIDamageEffect::Fade(float by) {
    // A step of 1 clears the images at once, which OnEnabled uses to drop leftovers.
    for (engine::Image* image : {&*_damageImage, &*_leftDamageIndicator, &*_rightDamageIndicator, &*_upDamageIndicator,
                                 &*_downDamageIndicator, &*_directionalDamageIndicator})
        if (float alpha = image->Colour().a; alpha > 0) image->SetAlpha(engine::Clamp01(alpha - by));
}

void UIDamageEffect::OnFrame() {
    if (!_player) return;
    Fade(engine::Time::Delta * _fadeKoef);
    Ref<engine::Camera> camera = Utilities::GetCamera();
    if (_lastAttacker && camera && _directionalDamageIndicator->Colour().a > 0) {
        constexpr Vec3 Flat(1, 0, 1);
        // Without the height the angle is one of heading alone. It is taken from the vessel, not
        // from the camera, and again each frame so that the arrow follows as either side moves or
        // the view turns.
        Vec3 toAttacker = (_lastAttacker->Place().Position() - _player->Place().Position()) * Flat;
        float angle = engine::SignedAngle(toAttacker, camera->Place().Forward() * Flat, Vec3::Up());
        _directionalDamageIndicatorRoot->SetLocalEuler({0, 0, angle});
    }
    float hull = _player->GetHealthProcent();
    // At zero the vessel is lost and the overlay goes away.
    _lowHpIndicator->SetEnabled(hull > 0 && hull <= _hpWarningPercent);
}
