#include "engine/templates/Assets.h"

#include "engine/core/App.h"
#include "engine/core/Frame.h"
#include "engine/templates/TemplateStore.h"

#include <fstream>

namespace engine {

Event<> Assets::OnUnload;

namespace dataAssets {

struct Shared {
    const Class* type;
    void* record;
    ::detail::RefBlock* block;
};
static std::unordered_map<std::string, Shared> all;
static std::unordered_set<std::string> reported;

static void Drop(const Shared& one) {
    Copier::Unshare(one.block);
    one.block->Drop();
}
static void Clear() {
    for (auto& [name, one] : std::exchange(all, {})) Drop(one);
    reported.clear();
    Assets::OnUnload.Clear();
}
static const AppPart part("data assets", nullptr, &Clear, -101);

static std::filesystem::path PathOf(std::string_view name, const char* ending) {
    if (name.empty() || name[0] == '/' || name.find("..") != name.npos) return {};
    std::filesystem::path path = App::AssetFolder() / "config" / (std::string(name) + ending);
    std::error_code error;
    return std::filesystem::is_regular_file(path, error) ? path : std::filesystem::path();
}

} // namespace dataAssets

void* Assets::FindData(const String& name, const Class& type, ::detail::RefBlock*& block) {
    auto found = dataAssets::all.find(name.Std());
    if (found == dataAssets::all.end()) {
        // Also while it is being read: assets that refer to each other in a circle are refused.
        if (!dataAssets::reported.insert(name.Std()).second) return nullptr;
        try {
            std::filesystem::path path = dataAssets::PathOf(name, ".xml");
            if (path.empty()) throw FormatError(fmt::format("no data asset \"{}\"", name));
            std::shared_ptr<SceneFile> file = SceneFile::Read(path, "config/" + name.Std() + ".xml");
            dataAssets::Shared made{&type, nullptr, nullptr};
            made.record = TemplateReader(*file).Data(type, made.type, made.block);
            Copier::Share(made.block);
            found = dataAssets::all.emplace(name.Std(), made).first;
            dataAssets::reported.erase(name.Std());
        } catch (const FormatError& error) {
            Log::Error(String(error.what()));
            return nullptr;
        }
        found->second.type->Loaded(found->second.record);
    }
    void* as = found->second.type->RecordAs(found->second.record, type.Tag());
    if (!as) {
        Log::Error("The data asset \"{}\" is a {}, no {}", name, found->second.type->Name(), type.Name());
        return nullptr;
    }
    block = found->second.block;
    block->Hold();
    return as;
}

void* CloneRecord(::detail::RefBlock* of, const void* seen, ::detail::RefBlock*& block) {
    const Class* type = Class::Tagged(of->kind->type);
    if (!type || type->IsComponent()) throw Error("only records with a DATA description can be cloned");
    void* original = type->RecordIn(of);
    void* copy = type->MakeRecord(block);
    Copier::CopyRecord(*type, copy, original);
    return static_cast<char*>(copy) + (static_cast<const char*>(seen) - static_cast<char*>(original));
}

String Assets::Text(const String& name) {
    for (const char* ending : {".txt", ".json"}) {
        std::filesystem::path path = dataAssets::PathOf(name, ending);
        if (path.empty()) continue;
        std::ifstream file(path, std::ios::binary);
        std::string text(std::istreambuf_iterator<char>(file), {});
        return String(text);
    }
    return {};
}

void Assets::UnloadUnused() {
    TemplateStore::UnloadUnused();
    std::erase_if(dataAssets::all, [](const auto& entry) {
        if (entry.second.block->strong > 1) return false;
        dataAssets::Drop(entry.second);
        return true;
    });
    OnUnload();
}

} // namespace engine
