/*
 * Walks through the letter table and the files of the texts folder, character by character, and
 * asks the standard font for a glyph of each, both regular and bold. The first gap ends the test
 * and names the code point and its line.
 */
#include "engine/text/Font.h"

#include "base/Utf8.h"
#include "engine/core/App.h"
#include "engine/core/Headless.h"

#include <fstream>
#include <gtest/gtest.h>

// Only the fonts of engine.json are asked, which come with tools/packages.txt: others on this machine hide no gap.
TEST(Font, EveryShippedCharacterHasAGlyph) {
    engine::Headless app;
    std::vector<std::filesystem::path> files = {engine::App::AssetFolder() / "tables/server/Letters.json"};
    for (const auto& file : std::filesystem::directory_iterator(engine::App::AssetFolder() / "texts"))
        files.push_back(file.path());

    for (const std::filesystem::path& file : files) {
        std::ifstream lines(file);
        ASSERT_TRUE(lines) << file;
        for (std::string line; std::getline(lines, line);)
            for (std::string_view rest = line; !rest.empty();) {
                // Next also moves rest past the character it returns; the loop ends by that alone.
                char32_t character = utf8::Next(rest);
                for (bool bold : {false, true})
                    ASSERT_TRUE(engine::Font::Standard().For(character, bold).Has(character))
                        << "no font has U+" << std::hex << static_cast<unsigned>(character) << " of " << line;
            }
    }
}
