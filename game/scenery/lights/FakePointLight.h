// A glow that costs no real light, as of a blast or a muzzle. Effects switch it on and move its intensity; the
// FakePointLightRenderer draws those that are registered, at the highest quality only.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/Material.h"

class FakePointLight : public engine::Behaviour {
public:
    static inline std::vector<FakePointLight*> Instances; // the enabled ones that found room, oldest first

    bool Continious = false; // burns steadily: effects leave it alone

    float Intensity() const { return _intensity; }
    void SetIntensity(float intensity);
    float Radius() const { return _radius; }

    void UpdatePropertyBlock();
    bool SetPassActive(); // false when it has no material, its shader being missing

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    float _intensity = 1;
    Colour _colour{1, 1, 1, 1};
    float _radius = 10;
    Ref<engine::Material> _material;
};
