// A ring that spreads over the interface image on its object, again and again: three curves over one cycle give its
// size, its opacity and the "_DisplacementPower" of its material.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/maths/Curve.h"

namespace engine {
class Image;
}

class Wave : public engine::Behaviour {
public:
    float Duration = 0; // of one cycle
    engine::Curve ScaleProgress, PropertyProgress, AlphaProgress;
    Vec3 ScalePower;
    float PropertyPower = 0;

protected:
    void OnEnabled() override { _elapsed = 0; }
    void OnStarted() override;
    void OnFrame() override;

private:
    float _elapsed = 0;
    Ref<engine::Image> _image;
};
