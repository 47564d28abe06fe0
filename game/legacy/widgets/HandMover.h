// Moves a pointing hand within a rectangle, to show a player where to drag.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/ui/layout/UiTransform.h"

ENUM_HERE(HandMovementType, PING_PONG, ONE_DIRECTION)

class HandMover : public engine::Behaviour {
protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    void ApplyMovement(Vec2 target);

    HandMovementType _movementType = HandMovementType::PING_PONG;
    Ref<engine::UiTransform> range;
    Vec2 _centre, _extents; // of the motion
    float speed = 2;
    bool MoveX = true, MoveY = true;
    bool Reverse = false, MoveHalfDistance = false; // only for one direction
    float timer = 0, lastSinValue = 0;
};
