/*
 * Chooses between two arrangements by the screen's aspect each time it is enabled.
 */
#include "game/legacy/widgets/ResolutionDependentScaler.h"

#include "engine/render/Camera.h"
#include "engine/render/Screen.h"

COMPONENT(ResolutionDependentScaler, FIELD(_position16), FIELD(_position34), FIELD(_aimButtonTransform),
          FIELD(_targets), FIELD(_scale43))

void ResolutionDependentScaler::UpdatePositions() {
    if (!engine::Camera::Main()) return;
    // 4:3 (1.33) and 16:10 (1.6) count as squarer; 16:9 (1.78) does not, nor does 5:4 (1.25).
    bool squarer = IsSquarer(engine::Screen::Aspect());
    // Other screens get scale 1 explicitly, which undoes an earlier reduction.
    for (const Ref<engine::UiTransform>& target : _targets)
        if (target) target->SetLocalScale(squarer ? _scale43 : Vec3(1));
    if (_aimButtonTransform && _position34 && _position16)
        _aimButtonTransform->SetLocalPosition((squarer ? _position34 : _position16)->LocalPosition());
}
