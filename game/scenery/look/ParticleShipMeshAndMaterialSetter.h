// Makes the particle system on its object give off a sunk vessel's own hull, or one half of it, in the vessel's paint.
// After eight seconds the wreck dissolves. The death effect calls it; the material's shader is "Vessel/Wreck".
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class Material;
class Mesh;
class ParticleSystem;
} // namespace engine

class ParticleShipMeshAndMaterialSetter : public engine::Behaviour {
public:
    bool Front = false;                     // which half of the hull it wants
    Ref<engine::ParticleSystem> DecalsPart; // draws the decals over the hull; may be none

    // `decalMaterial` is none for a vessel without decals.
    void SetMaterialAndMesh(const Ref<engine::Mesh>& shipMesh, const Ref<engine::Material>& material,
                            const Ref<engine::Material>& decalMaterial);

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    engine::Routine Disslove();

    Ref<engine::ParticleSystem> _particleSystemRenderer;
    Ref<engine::Material> _material;
    float _dissloveValue = 0; // 0 solid, 1 gone
};
