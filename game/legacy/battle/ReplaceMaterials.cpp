/*
 * Sets the desktop material on creation if the platform, the quality setting and the replace type
 * all agree. Otherwise the meshes keep what they have.
 */
#include "game/legacy/battle/ReplaceMaterials.h"

#include "engine/platform/Device.h"
#include "engine/render/MeshRenderer.h"
#include "game/legacy/battle/ZYV_Configs.h"

COMPONENT(ReplaceMaterials, FIELD(mobile), FIELD(desktop), FIELD(ReplaceType, "replaceType"))

void ReplaceMaterials::OnCreated() { ReplaceFor(engine::Device::PlatformCode); }

void ReplaceMaterials::ReplaceFor(int platformCode) {
    // Only these three platform codes qualify; any other returns before a renderer is touched.
    bool strong = platformCode == 1 || platformCode == 2 || platformCode == 25;
    if (!strong || !ZYV_Configs::HighQualityShaders || ReplaceType != ReplaceMaterialType::REPLACE_RECURSE) return;
    for (const auto& renderer : All<engine::MeshRenderer>(engine::Down, engine::AlsoInactive))
        renderer->SetMaterial(desktop);
}
