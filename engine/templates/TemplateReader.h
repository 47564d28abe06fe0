// Inside of the engine: turns template, scene and data files into objects and records. First all objects and components
// of a file are made, then their fields are read, so that references may lead anywhere in the file. Every error is a
// FormatError that begins with file and line.
#pragma once

#include "engine/core/Copier.h"
#include "engine/core/Scenes.h"

#include <filesystem>
#include <pugixml.hpp>
#include <unordered_map>
#include <unordered_set>

namespace engine {

// A file that was read and parsed, which any thread may do.
struct SceneFile {
    std::string name; // as errors call it
    std::string text;
    pugi::xml_document document;
    static std::shared_ptr<SceneFile> Read(const std::filesystem::path& path, const std::string& name);
    static std::shared_ptr<SceneFile> Parse(std::string text, const std::string& name);
    [[noreturn]] void Fail(pugi::xml_node at, const std::string& reason) const;
};

// Where an attribute of an including `use` goes.
struct TemplateParameter {
    std::string name;
    std::string to; // "#Label/LocalizeText.key"
};

class TemplateReader {
public:
    explicit TemplateReader(const SceneFile& file) : _file(file) {}
    ~TemplateReader(); // what was made of a damaged file goes

    // The root of a template. `made` hears of it before its fields are read, since those may name the same template.
    Object* Template(const std::function<void(Object&)>& made = {});
    std::vector<Object*> Scene(SceneLook& look); // stored objects still
    // A record of the file's root element, which must be of that type or derived from it.
    void* Data(const Class& type, const Class*& found, ::detail::RefBlock*& block);
    const std::vector<TemplateParameter>& Parameters() const { return _parameters; }

private:
    using Node = pugi::xml_node;
    struct Task { // fields to be read once everything is there
        Node node;
        Object* object;
        Component* component; // none: the calls in an object element
        const Field* field;   // of a parameter, whose text is `text`
        const char* text;
    };
    struct Record {
        const Class* type;
        void* record;
        ::detail::RefBlock* block;
        bool filled;
    };
    struct Target {
        Component* component;
        const Field* field;
    };

    Object* Build(Node node, Object* parent, int depth);
    Object* New(Node node, Object* parent, const char* name);
    Object* Include(Node node, Object* parent);
    void Attributes(Node node, Object& object, const std::vector<TemplateParameter>* parameters);
    bool ObjectAttribute(Node node, Object& object, std::string_view name, std::string_view text);
    void Content(Node node, Object& object, int depth);
    void AddComponent(Node node, Object& object, std::vector<std::pair<const Class*, int>>& seen);
    void Remove(Node node, Object& object);
    void RunTasks();

    void Fields(Node node, const Class& type, void* whole, Object* object, std::string_view skipped);
    void FieldElement(Node node, const Class& type, void* whole, Object* object);
    void Items(Node node, const Type& type, void* list, Object* object);
    void MapItems(Node node, const Type& type, void* map, Object* object);
    void Item(Node node, const Type& type, void* to, Object* object, std::string_view skipped);
    void Text(Node node, const Type& type, void* to, std::string_view text, Object* object);
    void Reference(Node node, const Type& type, void* to, std::string_view text, Object* object);
    void RecordById(Node node, const Type& type, void* to, std::string_view id);
    Record& RecordOf(Node node, const Class& type);
    void SetRecord(Node node, const Type& type, void* to, Record& record);
    void Call(Node node, const Type& event, void* member, Object* object);
    void CallOfObject(Node node, Object& object);

    Object& Find(Node node, std::string_view path, Object* from);
    Component* ComponentNamed(Object& object, std::string_view name);
    Target Member(Node node, std::string_view text, Object& from);

    const SceneFile& _file;
    std::vector<Object*> _roots;       // handed over at the end
    std::unordered_set<Object*> _made; // by this file, not by included ones
    bool _isScene = false;
    bool _isWhole = false; // read without an error
    std::vector<TemplateParameter> _parameters;
    std::vector<Task> _tasks;
    std::unordered_map<std::string_view, Node> _ids;
    bool _idsKnown = false;
    std::unordered_map<size_t, Record> _records; // by node
};

} // namespace engine
