/*
 * Spawns the wreck effect and dresses it in the vessel's mesh, material and camouflage, then keeps
 * it on the vessel every late frame. The broken version is chosen when its name is set and a
 * material is found, otherwise the whole one.
 */
#include "game/battle/vessels/visuals/ShipDeathEffect.h"

#include "engine/render/ParticleSystem.h"
#include "game/battle/effects/Effects.h"
#include "game/scenery/look/ParticleShipMeshAndMaterialSetter.h"

COMPONENT(ShipDeathEffect, FIELD(_mesh), FIELD(_deathEffectPrefab), FIELD(_riftDeathEffectPrefab),
          FIELD(_meshPartFront), FIELD(_meshPartBack), FIELD(_meshMaterialFallback))

void ShipDeathEffect::StartDeath(const Ref<engine::Material>& decalMaterial) {
    Ref<engine::Material> material = _mesh ? _mesh->SharedMaterial : _meshMaterialFallback;
    bool breaks = !_riftDeathEffectPrefab.IsNullOrEmpty() && material;
    // The whole wreck takes its mesh from _mesh, while the broken one can do without it by using
    // the fallback material and the two halves.
    if (!breaks && !_mesh) return;
    _spawnedFX =
        Effects::Spawn(breaks ? _riftDeathEffectPrefab : _deathEffectPrefab, Place().Position(), Place().Rotation());
    if (!_spawnedFX) return;
    for (const auto& part : _spawnedFX->All<ParticleShipMeshAndMaterialSetter>(engine::Down)) {
        Ref<engine::Mesh> mesh = !breaks ? _mesh->Mesh() : part->Front ? _meshPartFront : _meshPartBack;
        part->SetMaterialAndMesh(mesh, material, decalMaterial);
        const Ref<engine::Material>& scorched = part->Find<engine::ParticleSystem>()->Material();
        scorched->Set("_CamoTex", material->Get<Ref<engine::Texture>>("_CamoTex"));
        scorched->SetTextureScale(material->TextureScale("_CamoTex"), "_CamoTex");
        // A whole hull goes into the first setter only.
        if (!breaks) break;
    }
}

void ShipDeathEffect::OnLateFrame() {
    if (engine::Object* wreck = _spawnedFX.TryGet())
        wreck->Place().SetPositionAndRotation(Place().Position(), Place().Rotation());
}
