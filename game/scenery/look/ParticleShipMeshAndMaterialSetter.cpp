/*
 * Gives the particle system a hull mesh and copies the vessel's textures into the system's own
 * material, then starts a timed dissolve. The routine moves `_dissloveValue` and the frame hook
 * passes it to the shader, which begins once SetMaterialAndMesh has set `_material`.
 */
#include "game/scenery/look/ParticleShipMeshAndMaterialSetter.h"

#include "engine/motion/Tween.h"
#include "engine/render/ParticleSystem.h"

COMPONENT(ParticleShipMeshAndMaterialSetter, FIELD(Front, "front"), FIELD(DecalsPart, "decalsPart"))

void ParticleShipMeshAndMaterialSetter::OnCreated() { _particleSystemRenderer = Find<engine::ParticleSystem>(); }

void ParticleShipMeshAndMaterialSetter::SetMaterialAndMesh(const Ref<engine::Mesh>& shipMesh,
                                                           const Ref<engine::Material>& material,
                                                           const Ref<engine::Material>& decalMaterial) {
    _particleSystemRenderer->mesh = shipMesh;
    if (DecalsPart) {
        // Without decals the part is switched off and keeps its former mesh and material.
        DecalsPart->Owner().SetActive(static_cast<bool>(decalMaterial));
        if (decalMaterial) {
            DecalsPart->mesh = shipMesh;
            DecalsPart->SetMaterial(decalMaterial);
        }
    }

    _material = _particleSystemRenderer->Material();
    auto copy = [&](const char* texture) { _material->Set(texture, material->Get<Ref<engine::Texture>>(texture)); };
    copy("_MainTex");
    copy("_BumpMap");
    // Both materials have to know this texture, as not each vessel's shader has it.
    if (material->Has("_MetallicGlossMap") && _material->Has("_MetallicGlossMap")) copy("_MetallicGlossMap");

    // Starts solid again, even if an earlier dissolve has run on this object.
    _dissloveValue = 0;
    StartRoutine(Disslove());
}

engine::Routine ParticleShipMeshAndMaterialSetter::Disslove() {
    co_await engine::RealSeconds(8);
    engine::Tween::Value(
        this, [this] { return _dissloveValue; }, [this](float value) { _dissloveValue = value; }, 1.f, 2.5f);
}

void ParticleShipMeshAndMaterialSetter::OnFrame() {
    static const engine::ShaderName sliceAmount("_SliceAmount");
    if (_material) _material->Set(sliceAmount, _dissloveValue);
}
