/*
 * Projects the point anew each frame. With no camera a depth of -1 stands in, which hides the
 * mark.
 */
#include "game/battle/effects/props/MapPoint.h"

#include "engine/render/Camera.h"
#include "engine/ui/layout/UiTransform.h"

COMPONENT(MapPoint, FIELD(_camera), FIELD(_worldTransform), FIELD(_uiTransform), FIELD(_diameter))

void MapPoint::OnFrame() {
    const Ref<engine::Camera> camera = _camera ? _camera : engine::Camera::Main();
    Vec3 middle = camera ? camera->WorldToScreen(_worldTransform->Position()) : Vec3(0, 0, -1);
    _uiTransform->Owner().SetActive(middle.z > 0);
    if (middle.z <= 0) return;
    _uiTransform->SetPosition(middle.XY());
    if (_diameter <= 0) return;
    Vec3 edge = camera->WorldToScreen(_worldTransform->Position() + Vec3(_diameter / 2, 0, 0));
    Vec2 size = _uiTransform->SizeDelta();
    // The size delta is changed by the wanted width less the present one: with a delta of 20, a
    // width of 100 and an edge 30 away, 20 + 60 - 100 = -20 makes it 60 wide.
    _uiTransform->SetSizeDelta({size.x + 2 * std::abs(middle.x - edge.x) - _uiTransform->Width(), size.y});
}
