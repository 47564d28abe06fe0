// Leads its object in a circle around where it started, rising and sinking twice a turn.
#pragma once

#include "engine/core/Behaviour.h"

class Wanderer : public engine::Behaviour {
protected:
    void OnStarted() override { _startingPosition = Place().Position(); }
    void OnFrame() override;

private:
    float _radius = 1;
    Vec2 _heightRange{0, 1};
    float _speed = 1, _angle = 0; // in radians
    Vec3 _startingPosition;
};
