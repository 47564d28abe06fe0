/*
 * Takes over both the index, which picks the lightmap, and the area within it, as one is
 * meaningless without the other.
 */
#include "game/legacy/scenery/CopyLightmap.h"

#include "engine/render/Renderer.h"

COMPONENT(CopyLightmap, HANDLER(Rebake))

void CopyLightmap::Rebake() {
    Ref<engine::Renderer> source = Place().Parent()->Child(0).Find<engine::Renderer>(), own = Find<engine::Renderer>();
    own->LightmapIndex = source->LightmapIndex;
    own->LightmapArea = source->LightmapArea;
}
