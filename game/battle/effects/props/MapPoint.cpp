#include "game/battle/effects/props/MapPoint.h"

#include "engine/render/Camera.h"
#include "engine/ui/layout/UiTransform.h"

COMPONENT(MapPoint, FIELD(_camera), FIELD(_worldTransform), FIELD(_uiTransform), FIELD(_diameter))

void MapPoint::OnFrame() {
    Vec3 middle = _camera->WorldToScreen(_worldTransform->Position());
    _uiTransform->SetPosition(middle.XY());
    if (_diameter <= 0) return;
    Vec3 edge = _camera->WorldToScreen(_worldTransform->Position() + Vec3(_diameter / 2, 0, 0));
    Vec2 size = _uiTransform->SizeDelta();
    _uiTransform->SetSizeDelta({size.x + 2 * std::abs(middle.x - edge.x) - _uiTransform->Width(), size.y});
}
