// Turns its object about the vertical, by 100 degrees a second.
#pragma once

#include "engine/core/Behaviour.h"

class Rotate : public engine::Behaviour {
protected:
    void OnStarted() override { angle = Place().Euler(); }
    void OnFrame() override;

private:
    Vec3 angle;
};
