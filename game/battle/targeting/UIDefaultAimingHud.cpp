/*
 * Draws the aiming circle from values that its callers push in. The limits of the radius have to
 * be set before the timer, which picks a scale between them. Only the reload is fetched here, from
 * the player's main weapon in each frame.
 */
#include "game/battle/targeting/UIDefaultAimingHud.h"

#include "engine/maths/Maths.h"
#include "engine/render/Screen.h"
#include "engine/ui/widgets/Image.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/weapons/Weapon.h"

void UIDefaultAimingHud::OnFrame() {
    if (_player && _player->Ship() && _player->Ship()->MainWeapon)
        _aimingCircle->SetFill(_player->Ship()->MainWeapon->GetCurrentReloadTimeNormalized());
}

void UIDefaultAimingHud::SetAimingCircleColor(Colour colour) {
    _aimingCircle->SetColour(colour);
    _aimingCircleRoot->SetColour(colour.WithAlpha(0.3f));
}

void UIDefaultAimingHud::SetAimingCircleMinMaxRadius(float min, float max) {
    _aimingCircleMinMaxRadius = {min, max};
    _aimingCircleMin->Place().SetLocalScale(Vec3(min));
    _aimingCircleMax->Place().SetLocalScale(Vec3(max));
}

void UIDefaultAimingHud::SetAimingDuration(float timer) {
    // The ends are swapped so that the circle shrinks: with limits 1 and 3, a timer of 0 gives
    // scale 3, and 0.5 gives 2.
    float scale = engine::Lerp(_aimingCircleMinMaxRadius.y, _aimingCircleMinMaxRadius.x, timer);
    auto& circle = engine::UiTransform::Of(*_aimingCircleRoot);
    circle.SetLocalScale(Vec3(scale));
    // Half the circle as a share of the screen: 200 * 2 / 1600 / 2 = 0.125. A full timer gives
    // zero.
    AimingCircleViewportRadius = engine::Same(timer, 1) ? Vec2() : circle.Size() * scale / engine::Screen::Size() / 2;
}

COMPONENT(UIDefaultAimingHud, FIELD(_aimingCircleRoot), FIELD(_aimingCircle), FIELD(_aimingCircleMin),
          FIELD(_aimingCircleMax))
