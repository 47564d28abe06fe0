/*
 * Registers class descriptions and answers questions about them by name, tag and base. The
 * constructor just links a description into a chain; the first question about its members runs
 * `Prepare`, which joins the rows with names cut from the macro's text and copies in the entries
 * of the bases. Lookups by name or tag use tables built from the whole chain and rebuilt when it
 * has grown. A class's parts are made once, so its bases must be registered before they are first
 * asked for.
 */
#include "engine/core/Class.h"

#include "engine/core/Behaviour.h"

#include <unordered_map>

namespace engine {

namespace classes {

// Both start from constants, so they are ready before the constructors of static descriptions in
// other source files run.
static Class* newest = nullptr; // a chain through all descriptions, so that registering needs no memory
static int count = 0;

// Splits `FIELD(_text, "key"), HANDLER(Reset)` into what stands in the brackets of each entry.
static std::vector<std::string_view> SplitEntries(std::string_view text) {
    // The parts are views into `text`, which must outlive them. Only the outermost brackets cut:
    // `FIELD(_a, "x)"), HANDLER(Reset)` gives `_a, "x)"` and `Reset`.
    std::vector<std::string_view> parts;
    int depth = 0;
    bool quoted = false;
    size_t from = 0;
    for (size_t i = 0; i < text.size(); i++) {
        char c = text[i];
        // Brackets within quotes do not count, and a backslash skips the next character, so that
        // \" does not end the quotes.
        if (quoted) {
            if (c == '\\')
                i++;
            else if (c == '"')
                quoted = false;
        } else if (c == '"')
            quoted = true;
        else if (c == '(' && depth++ == 0)
            from = i + 1;
        else if (c == ')' && --depth == 0)
            parts.push_back(text.substr(from, i - from));
    }
    return parts;
}

// Without a comma, `find` gives npos and the whole text is taken. Spaces before the comma are cut,
// since names are compared exactly.
static std::string_view FirstArgument(std::string_view arguments) {
    std::string_view first = arguments.substr(0, arguments.find(','));
    while (first.ends_with(' ')) first.remove_suffix(1);
    return first;
}

// The name in templates: the one in quotes, else the member's without its underscore.
static std::string_view EntryName(std::string_view arguments) {
    // In `_text, "key"` the quotes stand at 7 and 11, so 11 - 7 - 1 = 3 characters are taken from
    // 8 on.
    if (size_t open = arguments.find('"'); open != arguments.npos)
        return arguments.substr(open + 1, arguments.find('"', open + 1) - open - 1);
    std::string_view member = FirstArgument(arguments);
    if (member.starts_with('_')) member.remove_prefix(1);
    return member;
}

// `plain` borrows its keys from the descriptions; `full` must own its keys, because `FullName`
// builds a new string at each call.
struct Names {
    std::unordered_map<std::string_view, const Class*> plain;
    std::unordered_map<std::string, const Class*> full;
    std::unordered_map<const void*, const Class*> tags;
};

// The result points into `items`, so it is good for as long as that list stays unchanged; the
// lists in a class's Parts do.
template <class Item> const Item* Find(const std::vector<Item>& items, std::string_view name) {
    for (auto item = items.rbegin(); item != items.rend(); ++item) // the class's own before its bases'
        if (item->name == name) return &*item;
    return nullptr;
}

// Written by hand, as no HANDLER row stands behind it; the method is null because the code calls
// `SetEnabled` directly. The cast holds just for Switchable components, which `HandlerNamed`
// checks by `hasSwitch`.
static const HandlerCode setEnabled{&TypeOf<bool>(),
                                    [](Component* component, const void*, const void* on) {
                                        static_cast<Switchable*>(component)->SetEnabled(*static_cast<const bool*>(on));
                                    },
                                    nullptr};
static const Handler setEnabledHandler{"SetEnabled", &setEnabled};

} // namespace classes

// Keeps a reference to `rows`, so they must live as long as the description. `_next` takes the old
// head of the chain before the body puts this one there, and filling the slot is what lets `Of`
// find the class.
Class::Class(const ClassRows& rows) : _rows(rows), _next(classes::newest), _index(classes::count++) {
    // The search stops at `<`, so that colons in template arguments do not cut the name:
    // `a::Box<b::Item>` becomes `Box<b::Item>`.
    size_t colon = rows.name.substr(0, rows.name.find('<')).rfind(':');
    _name = colon == rows.name.npos ? rows.name : rows.name.substr(colon + 1);
    classes::newest = this;
    *rows.slot = this;
}

std::string Class::FullName() const {
    std::string name(_rows.name);
    for (size_t at; (at = name.find("::")) != name.npos;) name.replace(at, 2, ".");
    return name;
}

// Goes over the rows twice, first for bases and then for the class's own entries. Asking a base
// for its fields prepares that base in turn.
const Class::Parts* Class::Prepare() const {
    auto* parts = new Parts;
    std::vector<std::string_view> entries = classes::SplitEntries(_rows.entries);
    // Rows count from the start of the class, components from their Component part. If that part
    // lies 16 bytes in, the shift is -16 and a member at 40 gets offset 24.
    ptrdiff_t shift = _rows.shift ? _rows.shift() : 0;
    for (size_t i = 0; i < _rows.count; i++) { // bases first, so that their fields come first
        if (_rows.rows[i].kind != BaseKind) continue;
        const auto& data = *static_cast<const rows::BaseData*>(_rows.rows[i].data);
        Class* base = *data.base;
        parts->bases.push_back({base, data.tag, data.offset()});
        // A base without a description brings no entries, but its link stays, so that `RecordAs`
        // can still reach it by tag.
        if (!base) continue;
        // For a record whose base lies 16 bytes in, the base's field at 8 becomes 24.
        ptrdiff_t move = _rows.shift ? 0 : data.offset(); // component offsets count from the Component already
        auto add = [move](std::vector<Field>& to, const std::vector<Field>& from) {
            for (Field field : from) {
                field.offset += static_cast<size_t>(move);
                to.push_back(field);
            }
        };
        add(parts->fields, base->Fields());
        add(parts->events, base->Events());
        parts->handlers.insert(parts->handlers.end(), base->Handlers().begin(), base->Handlers().end());
        parts->others.insert(parts->others.end(), base->Others().begin(), base->Others().end());
        // A later base replaces the place of an earlier one, and the class's own PLACED replaces
        // both in the second pass.
        if (base->PlaceClass()) parts->place = base->PlaceClass();
    }
    for (size_t i = 0; i < _rows.count; i++) {
        const Row& row = _rows.rows[i];
        // Text and rows are matched by position alone, so each entry needs one outer pair of
        // brackets; one without would shift the names of those after it.
        std::string_view arguments = i < entries.size() ? entries[i] : std::string_view();
        std::string_view name = classes::EntryName(arguments);
        // A negative shift wraps round as size_t, and the sum wraps back to the right offset.
        // Entries of other kinds keep their offset unshifted.
        size_t offset = row.offset + static_cast<size_t>(shift);
        if (row.kind == FieldKind)
            parts->fields.push_back({name, static_cast<const Type*>(row.data), offset});
        else if (row.kind == EventKind)
            parts->events.push_back({name, static_cast<const Type*>(row.data), offset});
        else if (row.kind == HandlerKind)
            parts->handlers.push_back({name, static_cast<const HandlerCode*>(row.data)});
        else if (row.kind == PlacedKind)
            parts->place = *static_cast<Class* const*>(row.data);
        else if (row.kind != BaseKind)
            parts->others.push_back({row.kind, classes::FirstArgument(arguments), arguments, row.data, row.offset});
    }
    return parts;
}

// Follows the BASE links at any depth; a C++ base that was not named in BASE is not found.
bool Class::Is(const Class& other) const {
    if (this == &other) return true;
    for (const BaseLink& link : Use().bases)
        if (link.base && link.base->Is(other)) return true;
    return false;
}

// `record` must point to the beginning of this very class. Offsets add up on the way: from 1000, a
// base at 16 and its own base at 8 give 1024.
void* Class::RecordAs(void* record, const void* tag) const {
    if (_rows.tag == tag) return record;
    for (const BaseLink& link : Use().bases) {
        void* base = static_cast<char*>(record) + link.offset;
        if (link.tag == tag) return base;
        if (void* found = link.base ? link.base->RecordAs(base, tag) : nullptr) return found;
    }
    return nullptr;
}

const Field* Class::FieldNamed(std::string_view name) const { return classes::Find(Fields(), name); }
const Field* Class::EventNamed(std::string_view name) const { return classes::Find(Events(), name); }
const Handler* Class::HandlerNamed(std::string_view name) const {
    const Handler* found = classes::Find(Handlers(), name);
    // Just a fallback: a handler that the class or a base describes under this name goes first.
    if (!found && _rows.hasSwitch && name == "SetEnabled") return &classes::setEnabledHandler;
    return found;
}

static const classes::Names& AllClassNames() {
    static classes::Names names;
    static int known = 0;
    // The count only grows, so an equal count means that the tables are still complete.
    if (known == classes::count) return names;
    known = classes::count;
    names = {};
    for (const Class* type : Class::All()) {
        std::string full = type->FullName();
        const Class*& plain = names.plain[type->Name()];
        // A new key starts as null and takes the first class. After that only an engine class
        // gives way, so a game's Image wins over `engine.Image` whichever was registered first.
        if (!plain || plain->FullName().starts_with("engine.")) plain = type;
        names.full[full] = type;
        names.tags[type->Tag()] = type;
    }
    return names;
}

// Tries the plain name before the full one, and gives null when neither is known.
const Class* Class::Named(std::string_view name) {
    const classes::Names& names = AllClassNames();
    if (auto plain = names.plain.find(name); plain != names.plain.end()) return plain->second;
    auto full = names.full.find(std::string(name));
    return full == names.full.end() ? nullptr : full->second;
}

const Class* Class::Tagged(const void* tag) {
    const classes::Names& names = AllClassNames();
    auto found = names.tags.find(tag);
    return found == names.tags.end() ? nullptr : found->second;
}

std::vector<const Class*> Class::All() {
    std::vector<const Class*> all;
    for (Class* type = classes::newest; type; type = type->_next) all.push_back(type);
    // The chain runs from the newest back; turned round, each class stands at the place of its
    // `Index`.
    std::reverse(all.begin(), all.end());
    return all;
}

void Class::ThrowUndescribed(std::string_view name) {
    throw Error(fmt::format("{} has no COMPONENT or DATA description in its source file", name));
}

void Handler::operator()(Component& component, const Value& argument) const {
    // A handler that takes nothing ignores a given argument instead of refusing it.
    if (!code->argument) return code->call(&component, code->method, nullptr);
    // Declared out here because `given` may point into it until the call is over.
    Value converted;
    const void* given = nullptr;
    // A value of exactly the right type is passed in place, without conversion.
    if (!argument.IsEmpty() && *argument.ValueType() == *code->argument) {
        given = argument.Data();
    } else {
        converted = argument.To(*code->argument);
        // An empty result means failure only if something was given; with no argument, the handler
        // gets a new value of its type.
        if (converted.IsEmpty()) {
            if (!argument.IsEmpty())
                throw FormatError(fmt::format("{}.{} takes {}, not {}", component.ClassName(), name,
                                              code->argument->name, argument.ValueType()->name));
            converted = Value(*code->argument, nullptr);
        }
        given = converted.Data();
    }
    code->call(&component, code->method, given);
}

} // namespace engine
