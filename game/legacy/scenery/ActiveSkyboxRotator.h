// Slowly turns the scene's sky, which becomes a copy for that.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/Material.h"

class ActiveSkyboxRotator : public engine::Behaviour {
protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    float _rotationSpeed = 1; // degrees a second
    Ref<engine::Material> _skyboxMaterial;
};
