/*
 * Keeps the enabled renderers in one unordered list and supplies a renderer's own material and
 * values when asked.
 */
#include "engine/render/Renderer.h"

#include "engine/core/Behaviour.h"
#include "engine/render/Atmosphere.h"
#include "engine/render/EnabledOf.h"

namespace engine {

const std::vector<Renderer*>& Renderer::All() { return EnabledOf<Renderer>(); }

void Renderer::OnEnabled() {
    _listIndex = static_cast<int>(EnabledOf<Renderer>().size());
    EnabledOf<Renderer>().push_back(this);
}

void Renderer::OnDisabled() {
    std::vector<Renderer*>& all = EnabledOf<Renderer>();
    // The last one fills the gap and learns its new index: no search, but the order changes.
    all[static_cast<size_t>(_listIndex)] = all.back();
    all.back()->_listIndex = _listIndex;
    all.pop_back();
    _seenNow = false;
    if (std::exchange(_seen, false)) Tell::Unseen(Owner());
}

const Ref<engine::Material>& Renderer::Material() {
    // A material set from outside differs from `_own` and is copied anew; the copy itself is
    // returned as it is.
    if (SharedMaterial && SharedMaterial != _own) SharedMaterial = _own = SharedMaterial->Copy();
    return SharedMaterial;
}

// Null when there are no values, which Program::Use takes as no table.
const ShaderValues* Renderer::Block() {
    if (LightmapIndex >= 0 && static_cast<size_t>(LightmapIndex) < Lightmaps::All.size()) {
        static const ShaderName map("_Lightmap"), area("_LightmapArea");
        Properties.Set(map, Lightmaps::All[static_cast<size_t>(LightmapIndex)].colour);
        Properties.Set(area, LightmapArea);
    }
    return Properties.IsEmpty() ? nullptr : &Properties;
}

} // namespace engine
