/*
 * Maps the last part of each listed path to the whole path, and loads a template only when it is
 * asked for.
 */
#include "game/core/ResourceList.h"

#include "engine/templates/Assets.h"
#include "engine/templates/Templates.h"

struct ResourceListAsset : Referable {
    std::vector<String> Assets; // "weapons/Torpedo"
};
DATA(ResourceListAsset, FIELD(Assets))

ResourceListBase::ResourceListBase(std::string_view kind) {
    // Cuts off the namespace: "a::Projectile" becomes "Projectile".
    if (size_t colon = kind.rfind(':'); colon != kind.npos) kind.remove_prefix(colon + 1);
    auto asset = engine::Assets::Data<ResourceListAsset>(Format("ResourceLists/{}ResourceList", kind));
    if (!asset) return;
    // "weapons/Torpedo" is stored under "Torpedo". Names must differ even across folders, as they
    // share one map.
    for (const String& path : asset->Assets)
        _paths.Set(path.Substring(static_cast<size_t>(path.LastIndexOf("/") + 1)), path);
}

Ref<engine::Object> ResourceListBase::Find(const String& name) const {
    const String* path = name.IsNull() ? nullptr : _paths.Find(name);
    if (path) return engine::Templates::Load(*path);
    Log::Error("Unable to load asset {}", name);
    return {};
}
