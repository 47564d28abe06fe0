// The texts that ship, in all their languages.
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <map>
#include <nlohmann/json.hpp>
#include <regex>
#include <set>

namespace {

// What a translation must keep, in any order: placeholders, tags and line breaks.
std::multiset<std::string> MarksOf(const std::string& text) {
    static const std::regex mark(R"(\{[^}]*\}|</?[a-z][^>]*>|\n)");
    return {std::sregex_token_iterator(text.begin(), text.end(), mark), std::sregex_token_iterator()};
}

} // namespace

TEST(ShippedTexts, EveryLanguageHasEveryTextOnceWithItsPlaceholdersAndMarkup) {
    std::map<std::string, std::filesystem::path> files; // of each text: the game would take either of two
    for (const auto& file : std::filesystem::directory_iterator("assets/texts")) {
        for (const auto& row : nlohmann::json::parse(std::ifstream(file.path()))) {
            auto [first, isNew] = files.emplace(row.at("Id"), file.path());
            EXPECT_TRUE(isNew) << row["Id"] << " of " << file.path() << " stands in " << first->second << " already";
            std::string english = row.at("en_US");
            for (const char* language : {"ru_RU", "fr_FR", "it_IT", "de_DE", "es_ES", "es_MX", "ja_JP", "ko_KR",
                                         "pt_PT", "pt_BR", "zh_CN", "zh_TW", "id_ID"}) {
                if (row.contains(language))
                    EXPECT_EQ(MarksOf(row[language]), MarksOf(english)) << row["Id"] << " in " << language;
                else
                    ADD_FAILURE() << row["Id"] << " of " << file.path() << " lacks " << language;
            }
        }
    }
}
