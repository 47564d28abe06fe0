// What stored players rely on, compared with the list in stored-layouts.txt.
#include "AllRecords.h"
#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/engine/SharedLogicCore.h"
#include "tools/tablecheck/ShippedTables.h"

#include <algorithm>
#include <fstream>
#include <gtest/gtest.h>
#include <set>

namespace layouts {

using record::Kind;

// Writes a line for each record and enumeration that it meets on its way.
class Lister {
public:
    void Add(const record::RecordType& type) {
        // Noted before the fields are looked at, so records that refer to themselves or to each
        // other come to an end.
        if (!_known.insert(&type).second) return;
        std::string line = type.FullName() + ":";
        // Describe runs before the key is tested: a field with a negative key is left out of the
        // line, but the records and enumerations it leads to are still listed.
        for (const record::Field& field : std::span(type.fields, static_cast<size_t>(type.count)))
            if (std::string text = Describe(*field.type); field.key >= 0)
                line += fmt::format(" {} {} {},", field.key, field.name, text);
        for (const record::Choice& choice : type.choices) {
            Add(*choice.record);
            line += fmt::format(" or {},", choice.record->FullName());
        }
        // A record without fields or choices keeps its bare colon.
        if (line.ends_with(',')) line.pop_back();
        lines.insert(line);
    }
    std::set<std::string> lines;

private:
    // Works from the inside out: a list of references to X becomes "X?[]".
    std::string Describe(const record::Type& type) {
        // Indexed by the value of Kind, so the names have to stand in the order of that
        // enumeration.
        static constexpr const char* plain[] = {"bool",   "int8",     "uint8",  "int16",   "uint16", "int32",
                                                "uint32", "int64",    "uint64", "float",   "double", "enum",
                                                "time",   "timespan", "guid",   "decimal", "text",   "bytes"};
        switch (type.kind) {
        case Kind::List: return Describe(*type.item) + "[]";
        case Kind::Map: return "map of " + Describe(*type.key) + " to " + Describe(*type.item);
        case Kind::Pair: return Describe(*type.key) + " with " + Describe(*type.item);
        case Kind::Ref: return Describe(*type.item) + "?";
        case Kind::Record: Add(*type.record); return type.record->FullName();
        // The names and values go on a line of their own; the field itself just says "enum", from
        // the table above.
        case Kind::Enum: AddEnum(type.names()); [[fallthrough]];
        default: return plain[static_cast<size_t>(type.kind)];
        }
    }
    void AddEnum(const std::vector<EnumValue>& values) {
        std::string line = "enum:";
        for (const EnumValue& value : values) line += fmt::format(" {} {},", value.value, value.name);
        line.pop_back();
        lines.insert(line);
    }
    std::set<const record::RecordType*> _known;
};

// Compares both ways: "-" marks a line that is in the file alone, "+" one that the code alone
// gives. A changed record therefore shows up as one of each.
TEST(StoredLayouts, ChangeOnlyOnPurpose) {
    Lister list;
    for (const record::Type* type : AllRecords()) list.Add(*type->item->record);
    for (const CommandIdRow& row : AllCommands()) list.Add(*row.type->item->record);
    // The set sorts whole lines, but inside these two the order of the sources stays, so a module
    // or boat that moves counts as a change.
    std::string order = "modules:", boats = "boats:";
    for (const ModuleType* type : AllModuleTypes()) {
        list.Add(*type->state->item->record);
        order += fmt::format(" {}", type->name);
    }
    for (const Ref<S::SubmarineDef>& boat : ShippedDefinitions()->SubmarineDefs)
        if (boat->Playable) boats += fmt::format(" {}", boat->Id);
    list.lines.insert({order, boats, fmt::format("profile version: {}", SharedLogicCore::PresentProfileVersion)});

    const std::string name = "tests/sharedlogic/layouts/stored-layouts.txt";
    std::set<std::string> listed;
    // If the file can't be opened, nothing is listed and all lines come out with "+".
    std::ifstream file(std::string(KELDRATH_SOURCES) + "/" + name);
    for (std::string line; std::getline(file, line);)
        if (!line.empty() && line[0] != '#') listed.insert(line);
    std::string changes;
    for (const std::string& line : listed)
        if (!list.lines.contains(line)) changes += "- " + line + "\n";
    for (const std::string& line : list.lines)
        if (!listed.contains(line)) changes += "+ " + line + "\n";
    EXPECT_EQ(changes, "") << "Stored players hold the old layout. If they can still be read, change " << name
                           << " likewise; its first lines say what else to think of.";
}

} // namespace layouts
