/*
 * Appends the lightmap to the shared list and points the renderer at the new entry.
 */
#include "game/legacy/scenery/LightmapSetter.h"

#include "engine/render/Atmosphere.h"
#include "engine/render/Renderer.h"

COMPONENT(LightmapSetter, FIELD(lightmap))

void LightmapSetter::OnCreated() {
    Ref<engine::Renderer> renderer = Find<engine::Renderer>();
    // Read before the push: with three entries in the list, the new one gets index 3.
    renderer->LightmapIndex = static_cast<int>(engine::Lightmaps::All.size());
    engine::Lightmaps::All.push_back({lightmap, lightmap});
    if (!renderer->IsStatic) renderer->LightmapArea = {1, 1, 0, 0};
}
