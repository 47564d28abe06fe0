/*
 * Adds the speed times the frame time to the sky material's "_Rotation" every frame. OnStarted
 * must run first, since the turning is done on its copy and leaves the original material
 * unchanged.
 */
#include "game/legacy/scenery/ActiveSkyboxRotator.h"

#include "engine/core/Time.h"
#include "engine/render/Atmosphere.h"

COMPONENT(ActiveSkyboxRotator, FIELD(_rotationSpeed))

void ActiveSkyboxRotator::OnStarted() { engine::Sky::Material = _skyboxMaterial = engine::Sky::Material->Copy(); }

void ActiveSkyboxRotator::OnFrame() {
    static const engine::ShaderName rotation("_Rotation");
    _skyboxMaterial->Set(rotation, _skyboxMaterial->Get<float>(rotation) + _rotationSpeed * engine::Time::Delta);
}
