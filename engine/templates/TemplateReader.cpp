#include "engine/templates/TemplateReader.h"

#include "engine/core/Layers.h"
#include "engine/core/Life.h"
#include "engine/core/References.h"
#include "engine/core/Tags.h"
#include "engine/templates/Assets.h"
#include "engine/templates/TemplateStore.h"

#include <fstream>

namespace engine {

constexpr size_t LargestFile = 64 << 20;
constexpr int DeepestElement = 100;

// ---- files

std::shared_ptr<SceneFile> SceneFile::Read(const std::filesystem::path& path, const std::string& name) {
    std::ifstream stream(path, std::ios::binary);
    std::error_code error;
    auto size = std::filesystem::file_size(path, error);
    if (!stream || error) throw FormatError(fmt::format("{}: cannot be read", name));
    if (size > LargestFile) throw FormatError(fmt::format("{}: larger than 64 MB", name));
    std::string text(size, '\0');
    stream.read(text.data(), static_cast<std::streamsize>(size));
    return Parse(std::move(text), name);
}

static int LineAt(std::string_view text, ptrdiff_t offset) {
    size_t end = offset < 0 ? 0 : std::min(static_cast<size_t>(offset), text.size());
    return 1 + static_cast<int>(std::count(text.begin(), text.begin() + static_cast<ptrdiff_t>(end), '\n'));
}

std::shared_ptr<SceneFile> SceneFile::Parse(std::string text, const std::string& name) {
    auto file = std::make_shared<SceneFile>();
    file->name = name;
    file->text = std::move(text);
    pugi::xml_parse_result result = file->document.load_buffer(file->text.data(), file->text.size());
    if (!result)
        throw FormatError(fmt::format("{}:{}: {}", name, LineAt(file->text, result.offset), result.description()));
    return file;
}

void SceneFile::Fail(pugi::xml_node at, const std::string& reason) const {
    throw FormatError(fmt::format("{}:{}: {}", name, LineAt(text, at.offset_debug()), reason));
}

// ---- objects

TemplateReader::~TemplateReader() {
    for (Object* root : _roots) Life::End(*root);
    for (auto& [node, record] : _records) {
        if (!_isWhole) ClearReferences(*record.type, record.record); // nobody has them; circles would stay for ever
        record.block->Drop();
    }
}

Object* TemplateReader::Template(const std::function<void(Object&)>& made) {
    Node root = _file.document.document_element();
    std::string_view name = root.name();
    if (name != "object" && name != "use")
        _file.Fail(root, fmt::format("a template begins with <object>, not <{}>", name));
    Object* object = Build(root, nullptr, 0);
    for (const TemplateParameter& parameter : _parameters) Member(root, parameter.to, *object);
    if (made) made(*object);
    RunTasks();
    _isWhole = true;
    _roots.clear();
    return object;
}

std::vector<Object*> TemplateReader::Scene(SceneLook& look) {
    _isScene = true;
    Node root = _file.document.document_element();
    if (std::string_view(root.name()) != "scene")
        _file.Fail(root, fmt::format("a scene begins with <scene>, not <{}>", root.name()));
    for (pugi::xml_attribute attribute : root.attributes()) {
        std::string_view name = attribute.name(), text = attribute.value();
        try {
            if (name == "skybox") {
                look.skybox = text;
            } else if (name == "ambient") {
                look.ambient = TextForm<Colour>::Read(text);
            } else if (name == "fog") {
                size_t blank = std::min(text.find(' '), text.size());
                Vec3 numbers = TextForm<Vec3>::Read(text.substr(blank));
                look.fog = {TextForm<Colour>::Read(text.substr(0, blank)), numbers.x, numbers.y, numbers.z};
            } else {
                throw FormatError("<scene> knows no such attribute");
            }
        } catch (const FormatError& error) {
            _file.Fail(root, fmt::format("{}: {}", name, error.what()));
        }
    }
    for (Node child : root.children()) {
        if (child.type() != pugi::node_element) _file.Fail(child, "text between the elements");
        std::string_view name = child.name();
        if (name != "object" && name != "use") _file.Fail(child, fmt::format("a scene holds objects, not <{}>", name));
        Build(child, nullptr, 0);
    }
    RunTasks();
    _isWhole = true;
    return std::exchange(_roots, {});
}

Object* TemplateReader::Build(Node node, Object* parent, int depth) {
    if (depth > DeepestElement) _file.Fail(node, "nested too deeply");
    bool isUse = std::string_view(node.name()) == "use";
    Object* object = isUse ? Include(node, parent) : New(node, parent, node.attribute("name").value());
    if (!isUse) Attributes(node, *object, nullptr);
    Content(node, *object, depth);
    return object;
}

Object* TemplateReader::New(Node node, Object* parent, const char* name) {
    const Class* place = parent ? &parent->Place().ChildPlaceClass() : &Class::Of<Transform>();
    for (const char* attribute : {"rect", "anchors", "pivot", "at", "size"})
        if (node.attribute(attribute)) {
            place = Class::Named("UiTransform");
            if (!place) _file.Fail(node, fmt::format("{}: this program has no interface", attribute));
        }
    Object* object = Copier::MakeStored(name, parent, *place);
    if (!parent) _roots.push_back(object);
    return object;
}

Object* TemplateReader::Include(Node node, Object* parent) {
    const char* name = node.attribute("template").value();
    if (!*name) _file.Fail(node, "<use> needs a template");
    const StoredTemplate* included = nullptr;
    try {
        included = &TemplateStore::ToInclude(name);
    } catch (const FormatError& error) {
        _file.Fail(node, error.what());
    }
    Object* object = Copier::CopyStored(*included->root, parent);
    if (!parent) _roots.push_back(object);
    Attributes(node, *object, &included->parameters);
    return object;
}

// With parameters: of a `use`, where what is no attribute of objects is one.
void TemplateReader::Attributes(Node node, Object& object, const std::vector<TemplateParameter>* parameters) {
    for (pugi::xml_attribute attribute : node.attributes()) {
        std::string_view name = attribute.name();
        if (parameters && name == "template") continue;
        bool known = false;
        if (parameters)
            for (const TemplateParameter& parameter : *parameters) {
                if (parameter.name != name) continue;
                Target target = Member(node, parameter.to, object);
                _tasks.push_back({node, &object, target.component, target.field, attribute.value()});
                known = true;
            }
        if (!known) try {
                known = ObjectAttribute(node, object, name, attribute.value());
            } catch (const FormatError& error) {
                _file.Fail(node, fmt::format("{}: {}", name, error.what()));
            }
        if (!known)
            _file.Fail(node, parameters
                                 ? fmt::format("{} has no parameter \"{}\"", node.attribute("template").value(), name)
                                 : fmt::format("objects have no attribute \"{}\"", name));
    }
}

bool TemplateReader::ObjectAttribute(Node node, Object& object, std::string_view name, std::string_view text) {
    if (name == "name") {
        object._name = text;
    } else if (name == "active") {
        object._active = TextForm<bool>::Read(text);
    } else if (name == "layer") {
        int layer = Layers::Named(text);
        if (layer < 0) throw FormatError(fmt::format("no layer \"{}\"", text));
        object.SetLayer(layer);
    } else if (name == "tags") {
        object._tags.clear();
        for (const String& tag : String(text).Split(' '))
            if (!tag.IsNullOrEmpty()) Tags::Add(object, tag);
    } else {
        return object.Place().ReadPlacement(name, text);
    }
    return true;
}

// Components before children, since they may change the object's place and with it those of the children.
void TemplateReader::Content(Node node, Object& object, int depth) {
    std::vector<std::pair<const Class*, int>> seen;
    for (Node child : node.children()) {
        if (child.type() != pugi::node_element) _file.Fail(child, "text between the elements");
        std::string_view name = child.name();
        if (name == "object" || name == "use") continue;
        if (name == "remove") {
            Remove(child, object);
        } else if (name == "on") {
            _tasks.push_back({child, &object, nullptr, nullptr, nullptr});
        } else if (name == "param") {
            if (object.Parent() || _isScene) _file.Fail(child, "parameters stand in the root of a template");
            _parameters.push_back({child.attribute("name").value(), child.attribute("to").value()});
            if (_parameters.back().name.empty() || _parameters.back().to.empty())
                _file.Fail(child, "<param> needs name and to");
        } else {
            AddComponent(child, object, seen);
        }
    }
    for (Node child : node.children()) {
        std::string_view name = child.name();
        if (name != "object" && name != "use") continue;
        Ref<Object> there = name == "object" ? object.ChildNamed(child.attribute("name").value()) : Ref<Object>();
        if (there && !_made.contains(&*there)) { // came with an included template
            if (depth > DeepestElement) _file.Fail(child, "nested too deeply");
            Attributes(child, *there, nullptr);
            Content(child, *there, depth + 1);
        } else {
            _made.insert(Build(child, &object, depth + 1));
        }
    }
}

void TemplateReader::Remove(Node node, Object& object) {
    Ref<Object> child = object.ChildNamed(node.attribute("name").value());
    if (!child)
        _file.Fail(node,
                   fmt::format("{} has no child \"{}\" to remove", object.Path(), node.attribute("name").value()));
    child->DestroyNow();
}

void TemplateReader::AddComponent(Node node, Object& object, std::vector<std::pair<const Class*, int>>& seen) {
    const Class* type = Class::Named(node.name());
    if (!type || !type->IsComponent()) _file.Fail(node, fmt::format("no component class \"{}\"", node.name()));
    if (type->IsAbstract()) _file.Fail(node, fmt::format("{} is only a base of others", node.name()));
    // The second element of a class means the second component of it, where an included template brought some.
    auto count = std::find_if(seen.begin(), seen.end(), [type](const auto& one) { return one.first == type; });
    if (count == seen.end()) count = seen.insert(seen.end(), {type, 0});
    int index = count->second++;
    Component* component = nullptr;
    object.Each<Component>(Own, AlsoInactive, [&](Component& one) {
        if (!component && &one.Described() == type && index-- == 0) component = &one;
    });
    if (!component) component = object.AddComponent(*type);
    _tasks.push_back({node, &object, component, nullptr, nullptr});
}

void TemplateReader::RunTasks() {
    for (size_t i = 0; i < _tasks.size(); i++) {
        Task task = _tasks[i];
        if (task.component && task.component->IsDestroyed()) continue; // removed by an including element
        if (task.field)
            Text(task.node, *task.field->type, task.field->In(task.component), task.text, task.object);
        else if (task.component)
            Fields(task.node, task.component->Described(), task.component, task.object, "");
        else
            CallOfObject(task.node, *task.object);
    }
}

// ---- fields

void TemplateReader::Fields(Node node, const Class& type, void* whole, Object* object, std::string_view skipped) {
    for (pugi::xml_attribute attribute : node.attributes()) {
        std::string_view name = attribute.name();
        if (const Field* field = type.FieldNamed(name)) {
            Text(node, *field->type, field->In(whole), attribute.value(), object);
        } else if (type.IsComponent() && name == "enabled" && type.HandlerNamed("SetEnabled")) {
            try {
                static_cast<Switchable*>(static_cast<Component*>(whole))
                    ->SetEnabled(TextForm<bool>::Read(attribute.value()));
            } catch (const FormatError& error) {
                _file.Fail(node, fmt::format("enabled: {}", error.what()));
            }
        } else if (name != skipped && (type.IsComponent() || name != "id")) {
            _file.Fail(node, fmt::format("{} has no field \"{}\"", type.Name(), name));
        }
    }
    for (Node child : node.children()) {
        if (child.type() != pugi::node_element) _file.Fail(child, "text between the elements");
        FieldElement(child, type, whole, object);
    }
}

void TemplateReader::FieldElement(Node node, const Class& type, void* whole, Object* object) {
    std::string_view kind = node.name();
    if (kind == "on") {
        const Field* event = type.EventNamed(node.attribute("event").value());
        if (!event)
            _file.Fail(node, fmt::format("{} has no event \"{}\"", type.Name(), node.attribute("event").value()));
        return Call(node, *event->type, event->In(whole), object);
    }
    if (kind != "list" && kind != "map" && kind != "record")
        _file.Fail(node, fmt::format("expected list, map, record or on within {}, found <{}>", type.Name(), kind));
    const Field* field = type.FieldNamed(node.attribute("field").value());
    if (!field) _file.Fail(node, fmt::format("{} has no field \"{}\"", type.Name(), node.attribute("field").value()));
    void* to = field->In(whole);
    if (kind == "list" && field->type->shape == Type::ListOf)
        Items(node, *field->type, to, object);
    else if (kind == "map" && field->type->shape == Type::MapOf)
        MapItems(node, *field->type, to, object);
    else if (kind == "record" && (field->type->shape == Type::Record || field->type->shape == Type::Reference))
        Item(node, *field->type, to, object, "field");
    else
        _file.Fail(node, fmt::format("{}.{} is no {}", type.Name(), field->name, kind));
}

void TemplateReader::Items(Node node, const Type& type, void* list, Object* object) {
    type.list->clear(list);
    for (Node child : node.children()) {
        Value item(*type.list->element, nullptr);
        Item(child, *type.list->element, item.Data(), object, "");
        type.list->add(list, item.Data());
    }
}

void TemplateReader::MapItems(Node node, const Type& type, void* map, Object* object) {
    type.map->clear(map);
    for (Node child : node.children()) {
        pugi::xml_attribute attribute = child.attribute("key");
        if (!attribute) _file.Fail(child, "an entry of a map needs a key");
        Value key(*type.map->key, nullptr), value(*type.map->value, nullptr);
        Text(child, *type.map->key, key.Data(), attribute.value(), object);
        Item(child, *type.map->value, value.Data(), object, "key");
        if (!type.map->add(map, key.Data(), value.Data()))
            _file.Fail(child, fmt::format("the key \"{}\" comes twice", attribute.value()));
    }
}

// One value as an element: <item value="3"/>, a list within a list, or a record by its class or as <item> or <record>.
void TemplateReader::Item(Node node, const Type& type, void* to, Object* object, std::string_view skipped) {
    if (node.type() != pugi::node_element) _file.Fail(node, "text between the elements");
    std::string_view name = node.name();
    bool isPlain = name == "item" || name == "record";
    if (pugi::xml_attribute value = node.attribute("value");
        value && name == "item" && (type.read || type.shape == Type::Reference))
        return Text(node, type, to, value.value(), object);
    if (isPlain && type.shape == Type::ListOf) return Items(node, type, to, object);
    if (isPlain && type.shape == Type::MapOf) return MapItems(node, type, to, object);
    const Class* wanted = type.record ? *type.record : nullptr;
    const Class* given = isPlain ? wanted : Class::Named(name);
    if (!given || given->IsComponent())
        _file.Fail(node, isPlain ? fmt::format("{} needs a value", name) : fmt::format("no record class \"{}\"", name));
    if (type.shape == Type::Record) {
        if (given != wanted) _file.Fail(node, fmt::format("expected {}, found <{}>", type.name, name));
        return Fields(node, *given, to, object, skipped);
    }
    if (type.shape != Type::Reference) _file.Fail(node, fmt::format("expected {}, found <{}>", type.name, name));
    Record& record = RecordOf(node, *given);
    SetRecord(node, type, to, record);
    if (!std::exchange(record.filled, true)) Fields(node, *given, record.record, object, skipped);
}

TemplateReader::Record& TemplateReader::RecordOf(Node node, const Class& type) {
    auto [at, isNew] = _records.try_emplace(node.hash_value(), Record{&type, nullptr, nullptr, false});
    Record& record = at->second;
    if (isNew) {
        record.record = type.MakeRecord(record.block);
        if (!record.record) {
            _records.erase(at);
            _file.Fail(node, fmt::format("{} is only a base of others", type.Name()));
        }
    }
    if (record.type != &type)
        _file.Fail(node, fmt::format("this record is used as {} and as {}", record.type->Name(), type.Name()));
    return record;
}

void TemplateReader::SetRecord(Node node, const Type& type, void* to, Record& record) {
    void* as = record.type->RecordAs(record.record, type.reference->tag);
    if (!as) _file.Fail(node, fmt::format("{} is no {}", record.type->Name(), type.name));
    record.block->Hold();
    type.reference->SetRecord(to, as, record.block);
}

void TemplateReader::Text(Node node, const Type& type, void* to, std::string_view text, Object* object) {
    if (type.shape == Type::Reference) return Reference(node, type, to, text, object);
    if (type.shape == Type::ListOf) {
        type.list->clear(to);
        char separator = text.find(';') == text.npos ? ' ' : ';';
        while (!text.empty()) {
            std::string_view part = text.substr(0, text.find(separator));
            text.remove_prefix(std::min(part.size() + 1, text.size()));
            while (part.starts_with(' ')) part.remove_prefix(1);
            while (part.ends_with(' ')) part.remove_suffix(1);
            if (part.empty()) continue;
            Value item(*type.list->element, nullptr);
            Text(node, *type.list->element, item.Data(), part, object);
            type.list->add(to, item.Data());
        }
        return;
    }
    if (!type.read) _file.Fail(node, fmt::format("{} cannot be written as text", type.name));
    try {
        type.read(to, text);
    } catch (const FormatError& error) {
        _file.Fail(node, error.what());
    }
}

void TemplateReader::Reference(Node node, const Type& type, void* to, std::string_view text, Object* object) {
    const ReferenceType& reference = *type.reference;
    if (text.empty()) return type.assign(to, Value(type, nullptr).Data());
    if (text[0] == '@') return RecordById(node, type, to, text.substr(1));
    if (text[0] != '#' && reference.setNamed) return reference.setNamed(to, text);
    const Class* record = *type.record;
    if (text[0] != '#' && record && !record->IsComponent()) {
        ::detail::RefBlock* block = nullptr;
        void* data = Assets::FindData(String(text), *record, block);
        if (!data) _file.Fail(node, fmt::format("no data asset \"{}\"", text));
        return reference.SetRecord(to, data, block);
    }
    Object* target = nullptr;
    if (text[0] == '#') {
        target = &Find(node, text.substr(1), object);
    } else {
        try {
            target = &TemplateStore::ToRefer(std::string(text));
        } catch (const FormatError& error) {
            _file.Fail(node, error.what());
        }
    }
    if (reference.toObject) {
        *static_cast<Ref<Object>*>(to) = target;
        return;
    }
    bool found = false;
    target->Each<Component>(Own, AlsoInactive, [&](Component& component) {
        if (!found) found = reference.Set(to, &component);
    });
    if (!found) _file.Fail(node, fmt::format("{} has no {}", target->Path(), type.name));
}

void TemplateReader::RecordById(Node node, const Type& type, void* to, std::string_view id) {
    if (!std::exchange(_idsKnown, true)) {
        struct Walker : pugi::xml_tree_walker {
            TemplateReader& reader;
            explicit Walker(TemplateReader& reader) : reader(reader) {}
            bool for_each(Node& one) override {
                pugi::xml_attribute attribute = one.attribute("id");
                const Class* type = Class::Named(one.name());
                if (!attribute || (type && type->IsComponent())) return true;
                if (!reader._ids.emplace(attribute.value(), one).second)
                    reader._file.Fail(one, fmt::format("the id \"{}\" comes twice", attribute.value()));
                return true;
            }
        } walker(*this);
        _file.document.document_element().traverse(walker);
    }
    auto found = _ids.find(id);
    if (found == _ids.end()) _file.Fail(node, fmt::format("no record \"@{}\"", id));
    const Class* named = Class::Named(found->second.name());
    const Class* as = named         ? named
                      : type.record ? *type.record
                                    : nullptr; // <item> and <record> are what the field wants
    if (!as || as->IsComponent()) _file.Fail(node, fmt::format("\"@{}\" is no {}", id, type.name));
    SetRecord(node, type, to, RecordOf(found->second, *as));
}

// ---- references and calls

Object& TemplateReader::Find(Node node, std::string_view path, Object* from) {
    if (!from) _file.Fail(node, fmt::format("\"#{}\": there are no objects here", path));
    Object* at = from;
    std::string_view rest = path;
    if (rest.starts_with('/')) {
        rest.remove_prefix(1);
        if (_isScene) {
            std::string_view first = rest.substr(0, rest.find('/'));
            auto root =
                std::find_if(_roots.begin(), _roots.end(), [first](Object* one) { return one->Name() == first; });
            if (root == _roots.end()) _file.Fail(node, fmt::format("no object \"#{}\"", path));
            at = *root;
            rest.remove_prefix(std::min(first.size() + 1, rest.size()));
        } else {
            at = _roots.front();
        }
    }
    while (!rest.empty() && at) {
        std::string_view name = rest.substr(0, rest.find('/'));
        rest.remove_prefix(std::min(name.size() + 1, rest.size()));
        if (name == "..")
            at = at->Parent().TryGet();
        else if (name != ".")
            at = at->ChildNamed(name).TryGet();
    }
    if (!at) _file.Fail(node, fmt::format("no object \"#{}\" from {}", path, from->Path()));
    return *at;
}

Component* TemplateReader::ComponentNamed(Object& object, std::string_view name) {
    const Class* type = Class::Named(name);
    Component* found = nullptr;
    object.Each<Component>(Own, AlsoInactive, [&](Component& component) {
        if (!found && (component.Described().Name() == name || (type && component.Described().Is(*type))))
            found = &component;
    });
    return found;
}

// "#Panel/Mask.reset": the last name before the dot is the component, on the object before it.
static std::array<std::string_view, 3> SplitMember(std::string_view text) {
    text.remove_prefix(text.starts_with('#') ? 1 : 0);
    size_t dot = text.rfind('.');
    if (dot == text.npos || dot == 0) return {text, "", ""};
    std::string_view before = text.substr(0, dot);
    size_t slash = before.rfind('/');
    if (slash == before.npos) return {"", before, text.substr(dot + 1)};
    return {before.substr(0, slash == 0 ? 1 : slash), before.substr(slash + 1), text.substr(dot + 1)};
}

TemplateReader::Target TemplateReader::Member(Node node, std::string_view text, Object& from) {
    auto [path, name, member] = SplitMember(text);
    if (member.empty()) _file.Fail(node, fmt::format("expected #Object/Component.field, found \"{}\"", text));
    if (path.starts_with('/')) path.remove_prefix(1); // counted from the included root
    Object& object = Find(node, path, &from);
    Component* component = ComponentNamed(object, name);
    if (!component) _file.Fail(node, fmt::format("{} has no component \"{}\"", object.Path(), name));
    const Field* field = component->Described().FieldNamed(member);
    if (!field) _file.Fail(node, fmt::format("{} has no field \"{}\"", name, member));
    return {component, field};
}

static bool CanBecome(const Type& from, const Type& to) {
    if (from == to || (from.number && to.setNumber) || (from.shape == Type::Reference && to.shape == Type::Reference))
        return true;
    return from.write && to.read && from.shape != Type::Reference &&
           (from == TypeOf<String>() || to == TypeOf<String>());
}

void TemplateReader::Call(Node node, const Type& event, void* member, Object* object) {
    for (pugi::xml_attribute attribute : node.attributes())
        if (std::string_view name = attribute.name(); name != "event" && name != "call" && name != "arg")
            _file.Fail(node, fmt::format("<on> knows no \"{}\"", name));
    std::string_view text = node.attribute("call").value();
    auto [path, name, handler] = SplitMember(text);
    if (!text.starts_with('#') || handler.empty())
        _file.Fail(node, fmt::format("expected #Object/Component.Handler, found \"{}\"", text));
    Object& target = Find(node, path, object);
    AuthoredCall call;
    const Type* takes = nullptr;
    if (name == "Object") {
        if (handler != "SetActive") _file.Fail(node, fmt::format("objects have no handler \"{}\"", handler));
        call.object = &target;
        takes = &TypeOf<bool>();
    } else {
        Component* component = ComponentNamed(target, name);
        if (!component) _file.Fail(node, fmt::format("{} has no component \"{}\"", target.Path(), name));
        call.component = component;
        call.handler = component->Described().HandlerNamed(handler);
        if (!call.handler) _file.Fail(node, fmt::format("{} has no handler \"{}\"", name, handler));
        takes = call.handler->code->argument;
    }
    const Type* brings = event.event->argument;
    if (pugi::xml_attribute argument = node.attribute("arg")) {
        if (!takes) _file.Fail(node, fmt::format("{} takes no argument", handler));
        call.argument = Value(*takes, nullptr);
        Text(node, *takes, call.argument.Data(), argument.value(), object);
    } else if (takes && (!brings || !CanBecome(*brings, *takes))) {
        _file.Fail(node, fmt::format("{} takes {}; write arg", handler, takes->name));
    }
    AuthoredCalls::Of(event, member).calls.push_back(std::move(call));
}

void TemplateReader::CallOfObject(Node node, Object& object) {
    const char* name = node.attribute("event").value();
    Component* owner = nullptr;
    bool isUnclear = false;
    object.Each<Component>(Own, AlsoInactive, [&](Component& component) {
        if (!component.Described().EventNamed(name)) return;
        isUnclear = owner;
        owner = &component;
    });
    if (!owner) _file.Fail(node, fmt::format("no component of {} has an event \"{}\"", object.Path(), name));
    if (isUnclear)
        _file.Fail(node, fmt::format("several components of {} have an event \"{}\"; write <on> into one",
                                     object.Path(), name));
    const Field& event = *owner->Described().EventNamed(name);
    Call(node, *event.type, event.In(owner), &object);
}

// ---- data

void* TemplateReader::Data(const Class& type, const Class*& found, ::detail::RefBlock*& block) {
    Node root = _file.document.document_element();
    const Class* given = Class::Named(root.name());
    if (!given || !given->Is(type))
        _file.Fail(root, fmt::format("expected <{}>, found <{}>", type.Name(), root.name()));
    Record& record = RecordOf(root, *given);
    record.filled = true;
    Fields(root, *given, record.record, nullptr, "");
    record.block->Hold();
    block = record.block;
    _isWhole = true;
    found = given;
    return record.record;
}

} // namespace engine
