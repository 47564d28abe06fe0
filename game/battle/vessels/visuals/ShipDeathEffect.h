// Shows a dead vessel as a wreck: an effect that carries the vessel's own hull, whole or in two halves, and stays on
// the sinking body while the model itself is hidden.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/MeshRenderer.h"
#include "engine/templates/Pool.h"

class ShipDeathEffect : public engine::Behaviour {
public:
    void StartDeath(const Ref<engine::Material>& decalMaterial); // none without a decal

protected:
    void OnLateFrame() override;

private:
    // Set in the template. The effects are names in the pool of particles; the second one, if any, has two halves.
    Ref<engine::MeshRenderer> _mesh;
    String _deathEffectPrefab = "", _riftDeathEffectPrefab = "";
    Ref<engine::Mesh> _meshPartFront, _meshPartBack;
    Ref<engine::Material> _meshMaterialFallback;

    engine::Pooled _spawnedFX;
};
