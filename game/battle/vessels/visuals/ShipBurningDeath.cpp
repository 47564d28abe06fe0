/*
 * Burns a hull by giving each part its own copy of the burning material and raising the dissolve
 * value frame by frame. OnStarted remembers materials and visibility, Burn replaces them, and
 * ResetBurn puts them back. The three lists share their indices, so the parts must not be
 * reordered after the start.
 */
#include "game/battle/vessels/visuals/ShipBurningDeath.h"

#include "engine/core/Time.h"
#include "engine/maths/Maths.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Texture.h"

COMPONENT(ShipBurningDeath, FIELD(ShipBurningMaterial, "shipBurningMaterial"), FIELD(BurningSpeed, "burningSpeed"),
          FIELD(_burningParts), HANDLER(LaunchBurn))

void ShipBurningDeath::OnStarted() {
    for (const Ref<engine::Renderer>& part : _burningParts) {
        // An empty part still gets an entry, which keeps the indices in step with _burningParts.
        _defaultMaterials.push_back(part ? part->SharedMaterial : nullptr);
        _shownBefore.push_back(part && part->Enabled());
    }
}

void ShipBurningDeath::SetHull(const Ref<engine::Mesh>& hull) {
    for (const Ref<engine::Renderer>& part : _burningParts) part->Find<engine::MeshHolder>()->SharedMesh = hull;
}

void ShipBurningDeath::Ignite(engine::Renderer& part) const {
    // A copy for each part, since each takes over the texture and colour of its own former
    // material.
    Ref<engine::Material> before = part.SharedMaterial, burning = ShipBurningMaterial->Copy();
    burning->Set("_MainTex", before->Get<Ref<engine::Texture>>("_MainTex"));
    burning->Set("_Color", before->Get<Colour>("_Color"));
    if (burning->Has("_LightmapColor"))
        burning->Set("_LightmapColor",
                     before->Has("_LightmapColor") ? before->Get<Colour>("_LightmapColor") : Colour());
    part.SetMaterial(burning);
    part.SetEnabled(true);
}

engine::Routine ShipBurningDeath::Burn() {
    static const engine::ShaderName dissolvePower("_DissolvePower");
    _isLaunched = true;
    for (const Ref<engine::Renderer>& part : _burningParts)
        if (part && part->SharedMaterial) Ignite(*part);
    for (BurninProcent = 0; BurninProcent < 1;) {
        // With a speed of 0.5 the burn takes two seconds. The clamp makes the last value written
        // exactly 1.
        BurninProcent = engine::Clamp01(BurninProcent + BurningSpeed * engine::Time::Delta);
        for (const Ref<engine::Renderer>& part : _burningParts)
            if (part && part->SharedMaterial) part->SharedMaterial->Set(dissolvePower, BurninProcent);
        co_await engine::NextFrame();
    }
}

void ShipBurningDeath::ResetBurn() {
    if (!std::exchange(_isLaunched, false)) return;
    // Must come first: a running burn would go on writing its dissolve value into the restored
    // materials.
    StopRoutines();
    for (size_t i = 0; i < _defaultMaterials.size(); i++)
        if (const Ref<engine::Renderer>& part = _burningParts[i]) {
            part->SetMaterial(_defaultMaterials[i]);
            part->SetEnabled(_shownBefore[i]);
        }
}
