// Bends the line on its object into an ellipse.
#pragma once

#include "engine/core/Behaviour.h"

namespace Keldrath {

class Circle : public engine::Behaviour {
public:
    int segments = 32;
    float xradius = 1, yradius = 1;

protected:
    void OnStarted() override { CreatePoints(); }

private:
    void CreatePoints();
};

} // namespace Keldrath
