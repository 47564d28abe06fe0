/*
 * Loads a pack in a coroutine: first its list of names, then one picture after another into the
 * shared cache, where each can be used before the rest arrive. The map of loaded packs records
 * which names each pack has put there, so that Release can take them out again. Its entry also
 * marks the pack as wanted: removing it ends the loop of a running fetch.
 */
#include "game/services/BundleManager.h"

#include "base/Json.h"
#include "engine/core/App.h"
#include "engine/core/Time.h"
#include "engine/platform/WebRequest.h"

#include <fstream>

COMPONENT(BundleManager)

// Names come from outside and become part of a path.
static bool IsPackName(const String& name) {
    // Dots and slashes fail, so a name such as "../x" cannot lead out of the pack's folder. The
    // unsigned parameter keeps isalnum defined for bytes above 127.
    return !name.IsNullOrEmpty() &&
           std::ranges::all_of(name.View(), [](unsigned char c) { return std::isalnum(c) || c == '_' || c == '-'; });
}

String BundleManager::Place() const {
    if (!_config || _config->DontLoadAssetBundles) return nullptr;
    String assets = engine::App::AssetFolder().string();
    // The first match wins: the streaming folder, then the file system for developers, then the
    // configured address.
    if (_config->LoadBundlesFromStreamingAssets) return assets + "/packs";
    if (_config->LoadBundlesFromFileSystem && engine::App::Options().developer)
        return Format("{}/{}", assets, _config->EditorAssetBundleUrl);
    return _config->AssetBundleUrl.IsNullOrEmpty() ? String() : _config->AssetBundleUrl;
}

engine::Running BundleManager::Load(const String& pack) {
    ArePacksComing = true;
    return StartRoutine(Fetch(pack));
}

engine::Routine BundleManager::Read(String address, Ref<List<uint8_t>::Items> bytes) {
    // The prefix covers https as well. A status other than 200 leaves the bytes untouched, so
    // callers must pass in an empty buffer.
    if (address.StartsWith("http")) {
        auto request = engine::WebRequest::Get(address);
        request->Send();
        co_await request;
        if (request->Status() == 200) *bytes = request->Body().Std();
    } else {
        std::ifstream file(address.Std(), std::ios::binary);
        bytes->assign(std::istreambuf_iterator<char>(file), {});
    }
}

engine::Routine BundleManager::Fetch(String pack) {
    String place = Place();
    if (place.IsNull() || _loaded.Has(pack) || !IsPackName(pack)) co_return;
    // Entered before the first wait, so that a second Load of the same pack finds it and ends at
    // once.
    _loaded.Set(pack, {});
    float start = engine::Time::Real;
    auto bytes = New<List<uint8_t>::Items>();
    co_await Read(Format("{}/{}.json", place, pack), bytes);
    List<String> names;
    try {
        names = Json::Read<List<String>>(std::string_view(reinterpret_cast<const char*>(bytes->data()), bytes->size()));
    } catch (const FormatError& error) {
        Log::Warning("There is no pack \"{}\" at {}: {}", pack, place, error.what());
        _loaded.Remove(pack); // so that it can be tried again
        co_return;
    }
    for (int i = 0; i < names.Count() && _loaded.Has(pack); i++) { // until it is released
        if (!IsPackName(names[i])) continue;
        bytes->clear();
        co_await Read(Format("{}/{}/{}.png", place, pack, names[i]), bytes);
        try {
            AssetsCache.Set(names[i], New<engine::Texture>(engine::Pixels::Decode(*bytes, names[i].Std()), names[i]));
            // Noted only after decoding has succeeded, so a broken picture is logged and the loop
            // goes on to the next.
            _loaded.At(pack).Add(names[i]);
        } catch (const Error& error) {
            Log::Warning("{}", error.what());
        }
    }
    // Also raised when pictures failed or the pack was released midway, so it does not mean that
    // all of them are in the cache.
    OnFetched("BundleManager", place, engine::Time::Real - start, pack);
}

void BundleManager::Release(const String& pack) {
    if (!_loaded.Has(pack)) return;
    for (const String& name : _loaded.At(pack)) AssetsCache.Remove(name);
    _loaded.Remove(pack);
}
