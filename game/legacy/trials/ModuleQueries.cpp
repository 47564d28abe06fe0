/*
 * Reads a module's header line by line and collects the names of its public methods. It skips
 * ahead to the class, follows the access labels down to the closing brace, and drops commands,
 * virtual methods and repeated names.
 */
#include "game/legacy/trials/ModuleQueries.h"

#include "engine/core/App.h"
#include "sharedlogic/engine/ModuleType.h"

#include <fstream>
#include <regex>

// The checkout is one of the folders above the executable.
static std::filesystem::path HeaderOfModule(std::string_view module) {
    std::filesystem::path name = fmt::format("sharedlogic/modules/{}.h", module);
    // Climbs from the asset folder and stops at the root of the drive, which has no relative path.
    for (auto folder = engine::App::AssetFolder(); folder.has_relative_path(); folder = folder.parent_path())
        if (exists(folder / name)) return folder / name;
    // An empty path can't be opened, so both reading loops end at once and the list stays empty.
    return {};
}

// Relies on the formatting that the tests enforce: members begin four blanks in, access labels in the first column.
List<String> ModuleQueries(std::string_view module) {
    // The name must follow a blank, so `    int Level(` gives Level, while a plain constructor,
    // with no type before its name, doesn't match.
    static const std::regex method(R"(^    [\w:][^(=]* [&*]?(\w+)\()"), overridable(R"(\b(virtual|override)\b)");
    const std::string opening = fmt::format("class {} :", module);
    std::ifstream header(HeaderOfModule(module));
    std::string line;
    while (std::getline(header, line) && !line.starts_with(opening)) {
    }

    List<String> queries;
    // Members of a class are private until a label says otherwise.
    bool isPublic = false;
    while (std::getline(header, line) && line != "};") {
        line = line.substr(0, line.find("//"));
        if (!line.starts_with(' ') && line.ends_with(':')) isPublic = line == "public:";
        std::smatch found;
        if (!isPublic || !std::regex_search(line, found, method)) continue;
        String name = found.str(1);
        // A declaration may run over several lines. They are joined up to its `;` or `{`, so that
        // an `override` at the end is seen too.
        for (std::string more; line.find_first_of(";{") == std::string::npos && std::getline(header, more);)
            line += more;
        bool isCommand = CommandBinding::Find(CommandCode::CodeByName(fmt::format("{}_{}", module, name)));
        // Overloads share a name, which is listed once.
        if (!isCommand && !std::regex_search(line, overridable) && !queries.Contains(name)) queries.Add(name);
    }
    return queries;
}
