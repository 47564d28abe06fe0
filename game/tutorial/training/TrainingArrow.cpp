/*
 * Each frame, hides or places an arrow that leads to one goal, a gate until it is passed or a foe
 * until it is dead.
 */
#include "game/tutorial/training/TrainingArrow.h"

#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/bars/HealthBar.h"
#include "game/core/Utilities.h"
#include "game/tutorial/training/MoveZoneTutorial.h"

COMPONENT(TrainingArrow, FIELD(_gate), FIELD(_foe), FIELD(_arrow), FIELD(_beacon))

bool TrainingArrow::IsDone() const { return _gate ? _gate->Passed() : _foe->IsDead(); }

void TrainingArrow::OnLateFrame() {
    constexpr float FromCrosshair = 330;
    Ref<engine::Camera> camera = Utilities::GetCamera();
    if (!camera) return;
    bool done = IsDone();
    // Set before the early return below, so the beacon follows the goal's state even while the
    // arrow is hidden.
    if (_beacon) _beacon->SetActive(!done);
    Vec3 point, goal = (_gate ? _gate->Place() : _foe->Place()).Position();
    bool behind = HealthBar::WorldToScreenPointProjected(point, *camera, goal);
    // A goal behind the camera can still project to a point inside the screen, so the rectangle
    // alone doesn't prove that it is in view.
    bool inPicture = !behind && Rect::Between({}, engine::Screen::Size()).Contains(point.XY());
    bool shown = !inPicture && !done;
    _arrow->Owner().SetActive(shown);
    if (!shown) return;
    float angle = 0;
    _arrow->SetPosition(HealthBar::ScreenPointEdgeClamp(point.XY(), FromCrosshair, angle));
    _arrow->SetEuler({0, 0, -angle});
}
