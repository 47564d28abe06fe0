/*
 * Switches the hangar between the dock and the chest corner, and dresses and animates the chests.
 * The view, the fog and the harbour light change together in SetState. The fog is global to the
 * engine, so the scene's own values are saved at creation and put back on leaving. Materials come
 * from a list whose ids may be a chest's id or its rarity number.
 */
#include "game/ui/hangar/stage/ContainersOpening.h"

#include "engine/render/Atmosphere.h"
#include "game/ui/hangar/stage/HangarStateViewSwitcher.h"
#include "sharedlogic/tables/Definitions.h"

DATA(BoxMaterials, FIELD(ID, "id"), FIELD(BoxMaterial, "material"))

namespace Keldrath {

DATA(FogSettings, FIELD(Color, "colour"), FIELD(Start, "start"), FIELD(End, "end"))
COMPONENT(ContainersOpening, FIELD(_defaultMaterial), FIELD(_boxMaterials), FIELD(_chestAnimators),
          FIELD(_chestRenderers), FIELD(_containersFog), FIELD(_harbourLight))

void FogSettings::Apply() const {
    engine::Fog::Colour = Color;
    engine::Fog::Start = Start;
    engine::Fog::End = End;
}

void ContainersOpening::OnCreated() {
    // This has to run before the first SetState(true). Later it would save the corner's fog as the
    // dock's, and leaving would restore the wrong one.
    _hangarFog->Color = engine::Fog::Colour;
    _hangarFog->Start = engine::Fog::Start;
    _hangarFog->End = engine::Fog::End;
}

void ContainersOpening::SetState(bool enabled) {
    HangarStateViewSwitcher::SetState(enabled ? HangarStateView::State::Containers
                                              : HangarStateView::State::MainHangar);
    (enabled ? _containersFog : _hangarFog)->Apply();
    if (_harbourLight) _harbourLight->SetActive(!enabled);
}

void ContainersOpening::Trigger(const char* name) {
    for (const Ref<engine::Animator>& animator : _chestAnimators)
        if (animator) animator->SetTrigger(name);
}

void ContainersOpening::SetPlaced() { Trigger("Placed"); }
void ContainersOpening::RestartAnimation() { Trigger("Start"); }

// Looks for the chest's own entry, then for one of its rarity, and falls back to the default. A
// chest whose rarity has the value 2 and which has no entry of its own takes the one with the id
// "2".
Ref<engine::Material> ContainersOpening::MaterialOf(const String& boxId) const {
    auto entry = [&](const String& id) {
        int32_t index = _boxMaterials.FindIndex([&](const Ref<BoxMaterials>& one) { return one->ID == id; });
        // Null stands both for a missing entry and for one without a material, so either leads on
        // to the next choice.
        return index < 0 ? nullptr : _boxMaterials[index]->BoxMaterial;
    };
    if (Ref<engine::Material> own = entry(boxId)) return own;
    // An empty id has no chest to look up, so the search ends here.
    if (boxId.IsNullOrEmpty() || !_definitions) return _defaultMaterial;
    Ref<ChestDef> chest = _definitions->ChestDefDict.GetOr(boxId, nullptr);
    if (!chest || chest->Id.IsNullOrEmpty()) return _defaultMaterial;
    Ref<engine::Material> byRarity = entry(Format("{}", static_cast<int>(chest->ChestRarity)));
    return byRarity ? byRarity : _defaultMaterial;
}

void ContainersOpening::SetChestMaterialByType(const String& boxId) {
    Ref<engine::Material> material = MaterialOf(boxId);
    for (const Ref<engine::Renderer>& chest : _chestRenderers)
        if (chest) chest->SharedMaterial = material;
}

} // namespace Keldrath
