/*
 * Enabled components stand in one shared list, against which the rectangle of a label is tested.
 * Over gives the first one that is hit, and MovedClear uses its edges to push the label aside.
 */
#include "game/battle/hud/frame/KeepClear.h"

#include "engine/render/Screen.h"
#include "engine/ui/canvas/CanvasScaler.h"
#include "engine/ui/layout/UiTransform.h"

COMPONENT(KeepClear)

void KeepClear::OnEnabled() { _all.push_back(this); }
void KeepClear::OnDisabled() { std::erase(_all, this); }

std::optional<Rect> KeepClear::Over(const Rect& room) {
    float unit = engine::CanvasScaler::PixelsAUnit();
    for (const KeepClear* control : _all) {
        std::array<Vec3, 4> corners = engine::UiTransform::Of(*control).WorldCorners();
        // Two opposite corners are enough for an upright rectangle; dividing by pixels a unit
        // brings them into the units of `room`.
        Rect area = Rect::Between(corners[0].XY() / unit, corners[2].XY() / unit);
        if (area.Overlaps(room)) return area;
    }
    return {};
}

Rect KeepClear::MovedClear(Rect room) {
    constexpr int MostInARow = 4;
    float middle = engine::Screen::Size().x / engine::CanvasScaler::PixelsAUnit() / 2;
    // The side is chosen once, before the moves, so a label cannot be sent back and forth between
    // two controls.
    bool isLeft = room.x + room.width / 2 < middle;
    for (int i = 0; i < MostInARow; i++) {
        std::optional<Rect> control = Over(room);
        if (!control) break;
        // On the left, a label at x 100 that hits a control from 80 to 180 goes to 180. It may
        // meet a neighbour there, hence the loop; after four moves it is returned wherever it
        // stands.
        room.x = isLeft ? control->Max().x : control->x - room.width;
    }
    return room;
}
