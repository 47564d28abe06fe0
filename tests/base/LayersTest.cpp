// Which folder may include which: see docs/architecture.md.
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

TEST(Layers, IncludeOnlyWhatLiesBeneathThem) {
    struct Rule {
        std::vector<std::string> folders, forbidden, excepted;
    };
    const Rule rules[] = {
        {{"base/"}, {"engine/", "rooms/", "sharedlogic/", "game/", "server/"}},
        {{"engine/"}, {"rooms/", "sharedlogic/", "game/", "server/"}},
        {{"rooms/"}, {"engine/", "sharedlogic/", "game/", "server/"}},
        {{"sharedlogic/"}, {"engine/", "rooms/", "game/", "server/"}, {"sharedlogic/battle/RoomTypes.h"}},
        {{"server/"}, {"engine/", "game/"}},
        {{"game/"}, {"server/", "game/start/"}, {"game/start/"}},
        {{"game/core/", "game/services/", "game/net/"}, {"game/ui/", "game/battle/"}},
        {{"game/"}, {"game/legacy/"}, {"game/legacy/", "game/start/", "game/devtools/"}},
        {{"base/", "engine/", "rooms/", "sharedlogic/", "game/", "server/"}, {"tests/", "tools/"}},
    };
    auto isIn = [](std::string_view path, const std::vector<std::string>& folders) {
        return std::ranges::any_of(folders, [&](const std::string& folder) { return path.starts_with(folder); });
    };
    const std::filesystem::path root = KELDRATH_SOURCES;
    constexpr std::string_view Include = "#include \"";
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
