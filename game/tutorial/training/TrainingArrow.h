// The arrow near the crosshair that points at the training's next gate or at an enemy while that is out of the picture.
// The training has no map, so whoever sails past would not find it again.
#pragma once

#include "engine/core/Behaviour.h"

class MoveZoneTutorial;
class PlayerController;

class TrainingArrow : public engine::Behaviour {
protected:
    void OnLateFrame() override;

private:
    bool IsDone() const;

    Ref<MoveZoneTutorial> _gate;   // either this
    Ref<PlayerController> _foe;    // or this
    Ref<engine::Transform> _arrow; // drawn pointing up
    Ref<engine::Object> _beacon;   // stands over it until it is done; optional
};
