/*
 * Makes copies of the hull's and the decal's material, writes the textures of paint and decal into
 * them, and hands them to the renderers. `Load` has to make the copies first, since `Paint`,
 * `PutDecal` and the routine for finer textures all write into them.
 */
#include "game/battle/vessels/CustomizationLoader.h"

#include "game/battle/vessels/ShipBase.h"
#include "game/services/BundleManager.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/CustomizationModule.h"

COMPONENT(CustomizationLoader, FIELD(_custCtx))

Vec2 PaintTiling(const SubmarineColorsDef& paint) {
    // A 0 in the table counts as not set: 0 and 2 become a tiling of 1 and 2.
    auto tiling = [](float times) { return times == 0 ? 1.f : times; };
    return {tiling(paint.TilingX), tiling(paint.TilingY)};
}

// The material that the map has for a boat, or for all boats, else what the renderer shows already.
static Ref<engine::Material> BoatMaterial(const Map<String, Ref<engine::Material>>& materials, const String& boatId,
                                          const Ref<engine::Renderer>& renderer) {
    Ref<engine::Material> found = materials.GetOr(boatId, materials.GetOr("", nullptr));
    if (!found && renderer) found = renderer->SharedMaterial;
    // A copy, so that painting this boat does not repaint others that share the material.
    return found ? found->Copy() : nullptr;
}

void CustomizationLoader::Load(const String& colorId, const String& decalId, bool basesLoad) {
    if (!_custCtx || !_customizationModule || !_colorMap || !_decalsMap) return;
    if (_customizationModule->GetMigratedEqInfoCount() > 0)
        SharedLogicCommand::CustomizationModule::MigrateCustomization();

    const String boatId = Find<ShipBase>()->ShipID, plain = CustomizationModule::DEFAULT;
    // The equipped item is passed as a function, so the module is asked only when neither an own
    // id nor the plain look of a base decides.
    auto worn = [&](const String& own, auto active) { return !own.IsNull() ? own : basesLoad ? plain : active(); };
    _currentColorMat = BoatMaterial(_colorMap->BoatMaterialsMap, boatId, _custCtx->BoatLOD0);
    _currentDecalMat = BoatMaterial(_decalsMap->BoatMaterialMap, boatId, _custCtx->CustomizationLOD0);
    // An earlier search would go on writing into the material that was just replaced.
    _hdRoutine.Stop();
    if (!basesLoad && BundleLoaderBase::ArePacksComing) _hdRoutine = StartRoutine(UpdateTexturesToHd(_currentColorMat));
    if (_currentColorMat) Paint(worn(colorId, [&] { return _customizationModule->GetEquipedColor(boatId); }));
    PutDecal(worn(decalId, [&] { return _customizationModule->GetEquipedDecal(boatId); }));
    // One copy serves all levels of detail, so textures swapped in later show on each of them.
    for (const Ref<engine::Renderer>& hull : _custCtx->Hull())
        if (hull) hull->SharedMaterial = _currentColorMat;
}

void CustomizationLoader::Paint(const String& colorId) {
    Ref<engine::Texture> paint =
        _customizationModule->InBoatShop() ? nullptr : _colorMap->ColorsMap.GetOr(colorId, nullptr);
    // The default texture keeps the tiling that the copied material came with.
    if (!paint) return _currentColorMat->Set("_CamoTex", _colorMap->DefaultCamoTexture);
    _currentColorMat->Set("_CamoTex", paint);
    // A paint in the map needs a definition in the module too, as its tiling is read from there.
    _currentColorMat->SetTextureScale(PaintTiling(*_customizationModule->GetColorDefById(colorId)), "_CamoTex");
}

void CustomizationLoader::PutDecal(const String& decalId) {
    Ref<engine::Texture> decal =
        _customizationModule->InBoatShop() ? nullptr : _decalsMap->DecalsMap.GetOr(decalId, nullptr);
    // Stands before the early return, so that a boat without a decal also gets its layers hidden.
    SetDecalsActive(decal && _currentDecalMat);
    if (!decal || !_currentDecalMat) return;
    _currentDecalMat->Set("_TextureSample0", decal);
    // The layer lies over the hull and takes over its bump map, hence the hull's material is made
    // first.
    if (_currentColorMat)
        _currentDecalMat->Set("_Mormapmap_UV2", _currentColorMat->Get<Ref<engine::Texture>>("_BumpMap"));
    for (const Ref<engine::Renderer>& layer : _custCtx->Decals())
        if (layer) layer->SharedMaterial = _currentDecalMat;
}

void CustomizationLoader::SetDecalsActive(bool isActive) {
    for (const Ref<engine::Renderer>& layer : _custCtx->Decals())
        if (layer) layer->Owner().SetActive(isActive);
}

// Looks for the textures of the same names with "_hd": now, and then once a second.
engine::Routine CustomizationLoader::UpdateTexturesToHd(Ref<engine::Material> material) {
    if (!material) co_return;
    auto nameOf = [&](const char* property) {
        Ref<engine::Texture> texture = material->Get<Ref<engine::Texture>>(property);
        return (texture ? texture->Name() : String("")) + "_hd";
    };
    // Read once, before anything is swapped: a texture `hull` is looked up as `hull_hd`.
    const String main = nameOf("_MainTex"), data = nameOf("_DataMap"), norm = nameOf("_BumpMap");
    const auto& cache = BundleLoaderBase::AssetsCache;
    for (int attempt = 0; attempt < MAX_LOAD_ATTEMPTS; attempt++) {
        // All three or none, so the hull does not mix fine textures with usual ones.
        if (cache.Has(main) && cache.Has(data) && cache.Has(norm)) {
            material->Set("_MainTex", _hdMain = cache.GetOr(main, nullptr));
            material->Set("_DataMap", _hdData = cache.GetOr(data, nullptr));
            material->Set("_BumpMap", _hdNorm = cache.GetOr(norm, nullptr));
            // The decal's layer got the coarser map in `PutDecal` and has to follow the hull.
            if (_currentDecalMat) _currentDecalMat->Set("_Mormapmap_UV2", _hdNorm);
            co_return;
        }
        // Five attempts look at about 0, 1, 2, 3 and 4 seconds. After that the usual textures
        // stay.
        co_await engine::Seconds(1);
    }
}
