#include "engine/templates/TemplateStore.h"

#include "engine/core/App.h"
#include "engine/core/Frame.h"
#include "engine/core/Life.h"
#include "engine/core/References.h"
#include "engine/templates/Assets.h"
#include "engine/templates/Templates.h"

namespace engine {

namespace templates {

static std::unordered_map<std::string, StoredTemplate> stored;
static std::vector<std::filesystem::path> folders;
static std::unordered_set<std::string> reported;
static const AppPart part("templates", nullptr, &TemplateStore::Clear, -100);

} // namespace templates

void TemplateStore::Clear() {
    for (auto& [name, entry] : templates::stored)
        if (entry.root) Life::End(*entry.root);
    Life::Bury();
    templates::stored.clear();
    templates::folders.clear();
    templates::reported.clear();
}

const std::vector<std::filesystem::path>& TemplateStore::Folders() {
    if (templates::folders.empty()) templates::folders.push_back(App::AssetFolder() / "templates");
    return templates::folders;
}
void TemplateStore::AddFolder(const std::filesystem::path& folder) {
    Folders();
    templates::folders.insert(templates::folders.begin(), folder);
}

std::filesystem::path TemplateStore::PathOf(const std::string& name) {
    if (name.empty() || name[0] == '/' || name.find("..") != name.npos) return {};
    std::error_code error;
    for (const std::filesystem::path& folder : Folders())
        if (std::filesystem::path path = folder / (name + ".xml"); std::filesystem::is_regular_file(path, error))
            return path;
    return {};
}

StoredTemplate& TemplateStore::Get(const std::string& name) {
    if (auto found = templates::stored.find(name); found != templates::stored.end()) return found->second;
    std::filesystem::path path = PathOf(name);
    if (path.empty()) throw FormatError(fmt::format("no template \"{}\"", name));
    return Read(name, *SceneFile::Read(path, "templates/" + name + ".xml"));
}

StoredTemplate& TemplateStore::Read(const std::string& name, const SceneFile& file) {
    StoredTemplate& entry = templates::stored[name];
    try {
        TemplateReader reader(file);
        reader.Template([&](Object& root) {
            entry.root = &root;
            entry.parameters = reader.Parameters();
        });
        entry.isReady = true;
        return entry;
    } catch (...) {
        templates::stored.erase(name);
        throw;
    }
}

const StoredTemplate& TemplateStore::ToInclude(const std::string& name) {
    StoredTemplate& entry = Get(name);
    if (!entry.isReady) throw FormatError(fmt::format("the template \"{}\" includes itself", name));
    return entry;
}

Object& TemplateStore::ToRefer(const std::string& name) {
    StoredTemplate& entry = Get(name);
    if (!entry.root)
        throw FormatError(
            fmt::format("the template \"{}\" is still being made; it includes one that refers to it", name));
    return *entry.root;
}

// ---- unloading

namespace templates {

// Counts how often each handle is held by fields of the stored templates themselves. What is held more often is in use.
class HandleCount {
public:
    void Tree(const Object& object, const std::function<void(const Object&, const Component*)>& visit) {
        visit(object, nullptr);
        object.Each<Component>(Own, AlsoInactive, [&](Component& component) { visit(object, &component); });
        for (Transform* child : object.Place().Children()) Tree(child->Owner(), visit);
    }
    void Count(const Component& component) {
        auto* whole = const_cast<Component*>(&component);
        EachReference(component.Described(), whole, [this](const Type&, void* reference) {
            Count(static_cast<Ref<Referable>*>(reference)->Identity());
        });
        for (const Field& event : component.Described().Events())
            if (auto* calls = static_cast<const AuthoredCalls*>(event.type->event->authored(event.In(&component))))
                for (const AuthoredCall& call : calls->calls) {
                    Count(call.component.Identity());
                    Count(call.object.Identity());
                }
    }
    void Count(const void* block) {
        if (block) held[block]++;
    }
    std::unordered_map<const void*, int> held;
};

} // namespace templates

// A template stays while anything outside of the stored ones refers to it, or another one that stays does.
void TemplateStore::UnloadUnused() {
    using templates::HandleCount;
    while (true) {
        std::unordered_map<std::string, HandleCount> own;
        for (auto& [name, entry] : templates::stored) {
            HandleCount& count = own[name];
            count.Tree(*entry.root, [&](const Object&, const Component* component) {
                if (component) count.Count(*component);
            });
        }
        std::vector<std::string> unused;
        for (auto& [name, entry] : templates::stored) {
            bool used = false;
            const auto& inside = own[name].held;
            auto isHeld = [&](const Referable& one) {
                const ::detail::RefBlock* block = one.RefBlockOf();
                auto found = inside.find(block);
                used |= block->strong > 1 + (found == inside.end() ? 0 : found->second);
            };
            own[name].Tree(*entry.root, [&](const Object& object, const Component* component) {
                isHeld(component ? static_cast<const Referable&>(*component) : static_cast<const Referable&>(object));
            });
            if (!used) unused.push_back(name);
        }
        if (unused.empty()) return;
        for (const std::string& name : unused) {
            Life::End(*templates::stored[name].root);
            templates::stored.erase(name);
        }
        if (!Frame::IsRunning())
            Life::Bury();
        else
            return; // the rest next time, when these have let go of what they referred to
    }
}

// ---- Templates

Ref<Object> Templates::Read(const String& name) { return TemplateStore::ToInclude(name.Std()).root; }

Ref<Object> Templates::Load(const String& name) {
    if (templates::reported.contains(name.Std())) return {};
    try {
        return Read(name);
    } catch (const FormatError& error) {
        templates::reported.insert(name.Std());
        Log::Error(String(error.what()));
        return {};
    }
}

bool Templates::Exists(const String& name) { return !TemplateStore::PathOf(name.Std()).empty(); }
void Templates::AddFolder(const std::filesystem::path& folder) { TemplateStore::AddFolder(folder); }

std::vector<String> Templates::Names(const String& folder) {
    std::vector<String> names;
    if (folder.View().find("..") != std::string_view::npos) return names;
    std::error_code error;
    for (const std::filesystem::path& root : TemplateStore::Folders())
        for (const auto& entry : std::filesystem::recursive_directory_iterator(root / folder.Std(), error))
            if (entry.path().extension() == ".xml")
                names.emplace_back(entry.path().lexically_relative(root).replace_extension().generic_string());
    std::sort(names.begin(), names.end());
    names.erase(std::unique(names.begin(), names.end()), names.end());
    return names;
}

std::vector<Ref<Object>> Templates::Folder(const String& path) {
    std::vector<Ref<Object>> all;
    for (const String& name : Names(path))
        if (Ref<Object> one = Load(name)) all.push_back(one);
    return all;
}

Ref<Object> Templates::FromText(std::string_view xml, const String& file) {
    if (auto old = templates::stored.find(file.Std()); old != templates::stored.end()) {
        Life::End(*old->second.root);
        templates::stored.erase(old);
    }
    return TemplateStore::Read(file.Std(), *SceneFile::Parse(std::string(xml), file.Std())).root;
}

} // namespace engine
