// Fetches optional packs, such as textures in high definition. A pack is a list of names, PACK.json, and one picture
// for each, PACK/NAME.png; where they lie depends on the configuration. Whoever wants better textures looks them up in
// the cache and does without when they are missing.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/Texture.h"
#include "game/services/Config.h"

class BundleLoaderBase {
public:
    static inline Map<String, Ref<engine::Texture>> AssetsCache; // by name
    static inline bool ArePacksComing = false;                   // one was asked for: it pays to look again
};

class BundleManager : public engine::Behaviour, public BundleLoaderBase {
public:
    Event<const String&, const String&, float, const String&> OnFetched; // "BundleManager", place, seconds, pack

    engine::Running Load(const String& pack);
    void Release(const String& pack);

protected:
    void OnDestroyed() override {
        AssetsCache = {};
        ArePacksComing = false;
    }

private:
    engine::Routine Fetch(String pack);
    engine::Routine Read(String address, Ref<List<uint8_t>::Items> bytes); // empty when there is no such file
    String Place() const;                                                  // null: packs are off

    Service<Config> _config;
    Map<String, List<String>> _loaded;
};
