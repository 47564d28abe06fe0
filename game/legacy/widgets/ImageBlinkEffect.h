// A shine that runs over something while it swells a little, again and again: "look here".
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/motion/Tween.h"

namespace Keldrath {

class ImageBlinkEffect : public engine::Behaviour {
protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void PutBack();

    Ref<engine::Transform> _parent, _target; // what swells, what runs over it
    float _speed = 1, _blinkInterval = 2;    // seconds
    engine::Tween _sequence;
    Vec3 _originalPosition, _endPosition;
};

} // namespace Keldrath
