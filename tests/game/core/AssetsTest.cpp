// Reads all that ships as a template or a scene, also what no other test opens.
#include "engine/core/Scenes.h"
#include "engine/templates/Templates.h"
#include "tests/game/core/GameWorld.h"

#include <gtest/gtest.h>

TEST(ShippedAssets, EveryTemplateCanBeRead) {
    GameWorld world;
    for (const String& name : engine::Templates::Names()) EXPECT_NO_THROW(engine::Templates::Read(name));
}

TEST(ShippedAssets, EverySceneCanBeRead) {
    GameWorld world;
    std::filesystem::path folder = engine::App::AssetFolder() / "scenes";
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        if (entry.path().extension() != ".xml") continue;
        EXPECT_NO_THROW(engine::Scenes::Check(entry.path().lexically_relative(folder).replace_extension().string()));
    }
}
