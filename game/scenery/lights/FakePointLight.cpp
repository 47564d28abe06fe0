/*
 * Keeps one material per light in step with its intensity, colour and radius, and enters the light
 * in the shared `Instances` list while it is enabled.
 */
#include "game/scenery/lights/FakePointLight.h"

#include "engine/render/Shader.h"
#include "game/scenery/lights/FakePointLightRenderer.h"

COMPONENT(FakePointLight, FIELD(Continious, "continious"), FIELD(_intensity), FIELD(_colour), FIELD(_radius))

void FakePointLight::OnEnabled() {
    // A light that finds the list full stays out until it is enabled again, even if room is made
    // meanwhile.
    if (std::ssize(Instances) >= FakePointLightRenderer::MaxLightCount) return;
    UpdatePropertyBlock();
    Instances.push_back(this);
}

void FakePointLight::OnDisabled() { std::erase(Instances, this); }

void FakePointLight::SetIntensity(float intensity) {
    _intensity = intensity;
    UpdatePropertyBlock();
}

void FakePointLight::UpdatePropertyBlock() {
    static const engine::ShaderName intensity("_Intensity"), colour("_Color"), radius("_Radius");
    // Made at the first update and kept; while the shader is missing, each update tries again.
    if (!_material) {
        Ref<engine::Shader> shader = engine::Shader::Find("Unlit/FakePointLight");
        if (!shader) return;
        _material = New<engine::Material>(shader);
    }
    _material->Set(intensity, _intensity);
    _material->Set(colour, _colour);
    _material->Set(radius, _radius);
}

bool FakePointLight::SetPassActive() { return _material && _material->SetPass(0); }
