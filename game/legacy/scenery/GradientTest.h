// Writes two colours and an angle into a shared material of the shader "Unlit/Gradient", once.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/Material.h"

class GradientTest : public engine::Behaviour {
protected:
    void OnStarted() override;

private:
    Ref<engine::Material> _gradientMaterial;
    Colour _color1{0, 0, 0}, _color2{0, 0, 0};
    float _angle = 0;
    int _inverseAngle = 0;
};
