// The arrow near the crosshair that points at the training's next gate while that is out of the picture. The training
// has no map, so whoever sails past a gate would not find it again.
#pragma once

#include "engine/core/Behaviour.h"

class MoveZoneTutorial;

class GateArrow : public engine::Behaviour {
protected:
    void OnLateFrame() override;

private:
    Ref<MoveZoneTutorial> _gate;
    Ref<engine::Transform> _arrow; // drawn pointing up
};
