/*
 * Places an arrow at a fixed distance from the crosshair, turned towards the gate, and hides it
 * when the gate is in the picture or already passed.
 */
#include "game/tutorial/training/GateArrow.h"

#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "game/battle/vessels/bars/HealthBar.h"
#include "game/core/Utilities.h"
#include "game/tutorial/training/MoveZoneTutorial.h"

COMPONENT(GateArrow, FIELD(_gate), FIELD(_arrow))

void GateArrow::OnLateFrame() {
    constexpr float FromCrosshair = 330;
    Ref<engine::Camera> camera = Utilities::GetCamera();
    if (!camera) return;
    Vec3 point;
    bool behind = HealthBar::WorldToScreenPointProjected(point, *camera, _gate->Place().Position());
    // On a 1920 by 1080 screen a point at 900, 500 hides the arrow, unless the gate is behind the
    // camera: its projection can land there too.
    bool inPicture = !behind && Rect::Between({}, engine::Screen::Size()).Contains(point.XY());
    bool shown = !inPicture && !_gate->Passed();
    _arrow->Owner().SetActive(shown);
    if (!shown) return;
    float angle = 0;
    _arrow->SetPosition(HealthBar::ScreenPointEdgeClamp(point.XY(), FromCrosshair, angle));
    _arrow->SetEuler({0, 0, -angle});
}
