/*
 * Turns finger movement into a tilt of the content, held within limits on two axes. The last step
 * of a drag is kept, and on release the tween applies it once more.
 */
#include "game/legacy/battle/MapDragger.h"

#include "engine/maths/Maths.h"
#include "engine/render/Screen.h"

// A narrow screen shows less of the map's width.
void MapDragger::OnStarted() {
    if (engine::Screen::Aspect() >= 1.5f) return;
    minRotationZ *= 3;
    maxRotationZ *= 3;
}

void MapDragger::OnDrag(engine::PointerEvent& event) {
    // At 50 pixels a degree, a move of 100 pixels turns the map by 2 degrees.
    d = event.Delta / static_cast<float>(pixelsPerDeg);
    content->SetLocalEuler(OneStepOn());
}

void MapDragger::OnDragEnd(engine::PointerEvent&) { _tween = engine::Tween::Rotate(content, OneStepOn(), tweenTime); }

Vec3 MapDragger::OneStepOn() const {
    Vec3 angles = content->LocalEuler();
    // Euler angles may read 350 where -10 is meant; the signed difference from zero makes them
    // comparable with the limits. The middle axis is held at 0.
    return {std::clamp(engine::DeltaAngle(0, angles.x + d.y), minRotationX, maxRotationX), 0,
            std::clamp(engine::DeltaAngle(0, angles.z - d.x), minRotationZ, maxRotationZ)};
}

COMPONENT(MapDragger, FIELD(minRotationX), FIELD(maxRotationX), FIELD(minRotationZ), FIELD(maxRotationZ),
          FIELD(pixelsPerDeg), FIELD(tweenTime), FIELD(content))
