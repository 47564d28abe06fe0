// Reads large textures one after the other at the start, so that screens show them at once. It survives scene changes.
#pragma once

#include "base/Map.h"
#include "engine/core/Behaviour.h"
#include "engine/render/Texture.h"

namespace TavrinLib::UI {

class TexturePreloader : public engine::Behaviour {
public:
    static inline Ref<TexturePreloader> Instance; // the first one
    Map<String, Ref<engine::Texture>> TexturesCache;

    Ref<engine::Texture> GetTexture(const String& name) const { return TexturesCache.GetOr(name, nullptr); } // or none
    void Preload();

protected:
    void OnCreated() override;
    void OnStarted() override { Preload(); }

private:
    engine::Routine LoadAll();

    List<String> _assetNames;
};

} // namespace TavrinLib::UI
