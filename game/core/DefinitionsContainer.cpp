/*
 * Reads the shipped tables and texts when the component is created. Pages travel as a map from
 * page name to JSON text into `ReadPages`, while the text files are parsed here and gathered in
 * one list. A file that cannot be opened throws an error with its path.
 */
#include "game/core/DefinitionsContainer.h"

#include "base/Json.h"
#include "engine/core/App.h"

#include <fstream>

COMPONENT(DefinitionsContainer)

static String ReadShippedFile(const std::filesystem::path& path) {
    // Binary mode keeps the bytes as they are, without translating line ends on Windows.
    std::ifstream file(path, std::ios::binary);
    if (!file) throw Error(fmt::format("the game is incomplete: {} is missing", path.string()));
    return std::string(std::istreambuf_iterator<char>(file), {});
}

static Map<String, String> ReadShippedPages(const std::filesystem::path& folder,
                                            std::span<const std::string_view> names) {
    Map<String, String> pages;
    // The name "Ships" reads "Ships.json", but the key in the map stays "Ships".
    for (std::string_view name : names) pages.Set(String(name), ReadShippedFile(folder / fmt::format("{}.json", name)));
    return pages;
}

void DefinitionsContainer::OnCreated() {
    std::filesystem::path tables = engine::App::AssetFolder() / "tables";
    static constexpr std::string_view BattlePages[] = {"Ships", "Projectiles", "Weapons"};
    _pseudoDefinitions->ReadPages(ReadShippedPages(tables / "battle", BattlePages)); // these rebuild the look-ups too
    SharedLogicDefs->ReadPages(ReadShippedPages(tables, Definitions::PageNames()));

    std::vector<std::filesystem::path> texts;
    for (const auto& file : std::filesystem::directory_iterator(engine::App::AssetFolder() / "texts"))
        texts.push_back(file.path());
    // A directory iterator promises no order, so sorting the paths gives the list the same order
    // on each machine.
    std::sort(texts.begin(), texts.end());
    for (const std::filesystem::path& path : texts)
        if (path.extension() == ".json")
            _localizationDefContainer.AddRange(
                Json::Read<List<Ref<S::LocalizationDef>>>(ReadShippedFile(path), Json::Rules::Table));
}
