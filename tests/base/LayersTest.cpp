// Which folder may include which: see docs/architecture.md.
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

// Works on the text of the sources: each file beneath a rule's folders is read line by line, and
// each forbidden include is a failure of its own, so one run lists them all.
TEST(Layers, IncludeOnlyWhatLiesBeneathThem) {
    struct Rule {
        // All three hold path prefixes relative to the source root. Files under an excepted prefix
        // are skipped for that rule alone.
        std::vector<std::string> folders, forbidden, excepted;
    };
    // The rule for game/ skips the files of game/start/, so these may include server/ and one
    // another, while the rest of game/ may do neither.
    std::vector<Rule> rules = {
        {{"base/"}, {"engine/", "rooms/", "sharedlogic/", "battlerules/", "game/", "server/"}},
        {{"engine/"}, {"rooms/", "sharedlogic/", "battlerules/", "game/", "server/"}},
        {{"rooms/"}, {"engine/", "sharedlogic/", "battlerules/", "game/", "server/"}},
        {{"sharedlogic/"}, {"engine/", "rooms/", "battlerules/", "game/", "server/"}},
        {{"battlerules/"}, {"engine/", "game/", "server/"}},
        {{"server/"}, {"engine/", "game/"}},
        {{"game/"}, {"server/", "game/start/"}, {"game/start/"}},
        {{"base/", "engine/", "rooms/", "sharedlogic/", "battlerules/", "game/", "server/"}, {"tests/", "tools/"}},
    };
    auto isIn = [](std::string_view path, const std::vector<std::string>& folders) {
        return std::ranges::any_of(folders, [&](const std::string& folder) { return path.starts_with(folder); });
    };
    // In game/ each floor stands on those before it.
    const std::vector<std::string> floors = {"core",      "services",      "net",      "kit",     "social",
                                             "analytics", "notifications", "shop",     "scenery", "battle",
                                             "ui",        "tutorial",      "devtools", "legacy",  "start"};
    // Makes one rule for each pair of floors, 105 for these 15: core may not include services, but
    // services may include core.
    for (size_t i = 0; i < floors.size(); i++)
        for (size_t above = i + 1; above < floors.size(); above++)
            rules.push_back({{"game/" + floors[i] + "/"}, {"game/" + floors[above] + "/"}});
    const std::filesystem::path root = KELDRATH_SOURCES;
    constexpr std::string_view Include = "#include \"";
    // The directory iterator throws when a folder does not exist, so a renamed floor fails the
    // test and does not go unchecked.
    for (const Rule& rule : rules)
        for (const std::string& folder : rule.folders)
            for (const auto& entry : std::filesystem::recursive_directory_iterator(root / folder)) {
                std::string path = entry.path().lexically_relative(root).string();
                if (!entry.is_regular_file() || isIn(path, rule.excepted)) continue;
                std::ifstream file(entry.path());
                for (std::string line; std::getline(file, line);)
                    if (line.starts_with(Include) && isIn(line.substr(Include.size()), rule.forbidden))
                        ADD_FAILURE() << path << ": " << line;
            }
}
