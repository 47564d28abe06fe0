#include "tools/art/Recipe.h"
#include "tools/shipwright/Yard.h"

#include <fstream>
#include <map>

#include <gtest/gtest.h>
#include <tiny_gltf.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

class ShipwrightTest : public ::testing::Test {
protected:
    void SetUp() override { fs::create_directories(_folder); }
    void TearDown() override { fs::remove_all(_folder); }

    fs::path Write(const std::string& recipe) {
        std::ofstream(_folder / "boat.model") << recipe;
        return _folder / "boat.model";
    }

    fs::path _folder = fs::temp_directory_path() / ("shipwright-test-" + std::to_string(getpid()));
};

TEST_F(ShipwrightTest, ABoatHasItsLevelsAndPoints) {
    const fs::path recipe = Write("levels 900 300 100\n"
                                  "colour grey #808080 paint\n"
                                  "hull grey\n"
                                  "    -20 0.5 0.5\n"
                                  "    0 3 3\n"
                                  "    20 0.1 0.1\n"
                                  "point Turret at=0,3,4\n"
                                  "point Fire_main at=1,0,19 mirror\n"
                                  "screw grey radius=2 at=0,0,-21\n");
    shipwright::BuildModel(recipe, _folder / "boat.glb");

    tinygltf::Model model;
    std::string problems;
    ASSERT_TRUE(tinygltf::TinyGLTF().LoadBinaryFromFile(&model, &problems, &problems, _folder / "boat.glb"))
        << problems;
    std::map<std::string, const tinygltf::Node*> nodes;
    for (const tinygltf::Node& node : model.nodes) nodes[node.name] = &node;
    for (const char* name : {"Turret_0", "Fire_main_0", "Fire_main_1", "Propeller", "Screw"})
        EXPECT_TRUE(nodes.contains(name)) << name;
    ASSERT_TRUE(nodes.contains("Fire_main_0"));
    EXPECT_DOUBLE_EQ(nodes["Fire_main_0"]->translation.at(2), -19) << "the bow points to -z in the file";

    size_t limit = 900;
    for (const char* level : {"LOD0", "LOD1", "LOD2"}) {
        ASSERT_TRUE(nodes.contains(level)) << level;
        const auto& part = model.meshes[nodes[level]->mesh].primitives[0];
        const size_t triangles = model.accessors[part.indices].count / 3;
        EXPECT_LE(triangles, limit) << level;
        EXPECT_GT(triangles, limit / 3) << level;
        limit = limit / 3;
    }
}

TEST_F(ShipwrightTest, ABrokenRecipeIsRefusedWithFileAndLine) {
    const std::string start = "colour grey #808080\n";
    const std::pair<std::string, int> broken[] = {
        {start + "hull grey\n    0 1 1\n    5 oops 1\n", 4},
        {start + "hull grey\n    0 1 1\n", 2},
        {start + "box gray size=1,1,1\n", 2},
        {start + "box grey sise=1,1,1\n", 2},
        {start + "\nbox grey size=1,1\n", 3},
        {start + "box grey size=1,1,$deep\n", 2},
        {start + "use boat\n", 2},
        {start + "barrel grey\n", 2},
        {"levels 4\n" + start + "box grey size=1,1,1\n", 1},
    };
    for (const auto& [recipe, line] : broken) {
        const std::string place = Write(recipe).string() + ":" + std::to_string(line) + ": ";
        try {
            shipwright::BuildModel(_folder / "boat.model", _folder / "boat.glb");
            ADD_FAILURE() << "accepted:\n" << recipe;
        } catch (const art::RecipeError& error) {
            EXPECT_TRUE(std::string(error.what()).starts_with(place)) << error.what() << "\ninstead of " << place;
        }
    }
}

// The beginning of a file would pass for built, and stay.
TEST_F(ShipwrightTest, AFullDiskIsAFailure) {
    const fs::path recipe = Write("colour grey #808080\nbox grey size=1,1,1\n");
    EXPECT_THROW(shipwright::BuildModel(recipe, "/dev/full"), std::runtime_error);
}

} // namespace
