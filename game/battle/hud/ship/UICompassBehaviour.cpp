/*
 * Sets four letters at a radius along the local axes and turns them to a given yaw. OnFrame resets
 * this object's own rotation, so those axes stay the world's while a parent turns.
 */
#include "game/battle/hud/ship/UICompassBehaviour.h"

COMPONENT(UICompassBehaviour, FIELD(_north), FIELD(_south), FIELD(_east), FIELD(_west))

void UICompassBehaviour::SetSidesPosition(float radius) {
    _north->SetLocalPosition(Vec3::Forward() * radius);
    _south->SetLocalPosition(Vec3::Forward() * -radius);
    _east->SetLocalPosition(Vec3::Right() * radius);
    _west->SetLocalPosition(Vec3::Right() * -radius);
}

void UICompassBehaviour::SetRotation(float angle) {
    Quat facing = Quat::About(Vec3::Up(), angle);
    for (engine::Transform* letter : {&*_north, &*_south, &*_east, &*_west}) letter->SetRotation(facing);
}
