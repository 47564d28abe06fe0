/*
 * Reads the listed textures one at a time into a cache that GetTexture looks in.
 */
#include "game/legacy/widgets/TexturePreloader.h"

#include "engine/render/TextureLoad.h"

namespace TavrinLib::UI {

COMPONENT(TexturePreloader, FIELD(_assetNames))

void TexturePreloader::OnCreated() {
    // A later preloader does not replace the first.
    if (!Instance) Instance = this;
    Place().Root().Owner().KeepAcrossScenes();
}

void TexturePreloader::Preload() { StartRoutine(LoadAll()); }

engine::Routine TexturePreloader::LoadAll() {
    for (int i = 0; i < _assetNames.Count(); i++) {
        Ref<engine::TextureLoad> load = engine::Assets::LoadTexture(_assetNames[i]);
        co_await load;
        // A failed texture is left out, so GetTexture returns null for it and the loop goes on.
        if (load->texture) TexturesCache.Set(_assetNames[i], load->texture);
        co_await engine::NextFrame();
    }
}

} // namespace TavrinLib::UI
