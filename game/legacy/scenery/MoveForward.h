// Moves its object steadily along its own axes.
#pragma once

#include "engine/core/Behaviour.h"

class MoveForward : public engine::Behaviour {
protected:
    void OnFrame() override;

private:
    Vec3 _dir{0, 0, 25}; // a second
};
