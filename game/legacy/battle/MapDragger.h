// Tilts a model of a map while a finger drags over this element, and lets it run on a little afterwards.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/motion/Tween.h"
#include "engine/ui/canvas/PointerEvents.h"

class MapDragger : public engine::Behaviour, public engine::IDragBegin, public engine::IDrag, public engine::IDragEnd {
protected:
    void OnStarted() override;
    void OnDragBegin(engine::PointerEvent&) override { _tween.Kill(); }
    void OnDrag(engine::PointerEvent& event) override;
    void OnDragEnd(engine::PointerEvent&) override;

private:
    Vec3 OneStepOn() const; // local Euler angles

    float minRotationX = 0, maxRotationX = 0, minRotationZ = 0, maxRotationZ = 0;
    int pixelsPerDeg = 50;
    float tweenTime = 1;
    Ref<engine::Transform> content;

    Vec2 d; // the last step, in degrees
    engine::Tween _tween;
};
