#include "tools/tablecheck/ShippedAssets.h"

#include "base/Crc32.h"
#include "sharedlogic/tables/Definitions.h"

#include <fstream>
#include <nlohmann/json.hpp>
#include <regex>

namespace {

std::string ReadWhole(const std::filesystem::path& path) {
    std::ifstream file(path);
    return std::string(std::istreambuf_iterator<char>(file), {});
}

// Damaged files count as empty here: whoever owns them complains.
nlohmann::json ReadJson(const std::filesystem::path& path) {
    return nlohmann::json::parse(ReadWhole(path), nullptr, false);
}

const char* const Config = "config/sharedConfig.json";

std::string VersionAndSum(const std::filesystem::path& assets) {
    uint32_t sum = 0;
    for (const auto& [page, text] : ReadTableTexts(assets)) sum = sum * 31 + Crc32::Compute(text.View());
    return fmt::format("{} {:08x}\n", ReadJson(assets / Config).value("DefinitionsVersion", 0), sum);
}

} // namespace

bool HasVersionOfItsOwn(const std::filesystem::path& assets) {
    return ReadWhole(assets / "config/tables.sum") == VersionAndSum(assets);
}

void RaiseVersion(const std::filesystem::path& assets) {
    const int version = ReadJson(assets / Config).value("DefinitionsVersion", 0);
    const std::string raised = std::regex_replace(
        ReadWhole(assets / Config), std::regex(R"(("DefinitionsVersion": )\d+)"), "$01" + std::to_string(version + 1));
    std::ofstream(assets / Config) << raised;
    std::ofstream(assets / "config/tables.sum") << VersionAndSum(assets);
}

Map<String, String> ReadTableTexts(const std::filesystem::path& assets) {
    Map<String, String> pages;
    auto read = [&](std::string_view page, const std::filesystem::path& path) {
        if (std::filesystem::exists(path)) pages.Set(String(page), String(ReadWhole(path)));
    };
    for (std::string_view page : Definitions::PageNames())
        read(page, assets / "tables" / (std::string(page) + ".json"));
    for (const char* page : {"Ships", "Projectiles", "Weapons"})
        read(page, assets / "tables/battle" / (std::string(page) + ".json"));
    return pages;
}

AssetNames ReadAssetNames(const std::filesystem::path& assets) {
    AssetNames names;
    for (const auto& file : std::filesystem::directory_iterator(assets / "texts"))
        for (const auto& row : ReadJson(file.path()))
            if (!row.value("en_US", "").empty()) names.texts.insert(row.value("Id", ""));
    for (const auto& product : ReadJson(assets / "config/products.json"))
        names.products[product.value("id", "")] = std::atof(product.value("price", "").c_str());
    for (const char* list : {"Singleton/ZYV_ShipConstructor.xml", "Singleton/SubmarineCameraSwitcher.xml",
                             "Screens/UiSubmarineTreeMenuController.xml"})
        names.boatLists[list] = ReadWhole(assets / "templates" / list);
    for (const auto& file : std::filesystem::directory_iterator(assets / "templates/Ships"))
        names.boatLists["Ships/"] += '"' + file.path().stem().string() + '"';
    if (auto atlases = ReadJson(assets / "art/atlases/atlases.json"); atlases.is_object())
        for (const auto& [name, sprite] : atlases["sprites"].items()) names.sprites.insert(name);
    if (auto order = ReadJson(assets / "tables/battle/Published.json"); order.is_object()) {
        names.publishedWeapons = order["Weapons"];
        names.publishedProjectiles = order["Projectiles"];
    }
    return names;
}
