// The seabed and the objects that every player of a room builds from its seed.
#include "engine/core/Scenes.h"
#include "engine/maths/Random.h"
#include "engine/terrain/Terrain.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/scenery/terrain/PlaceObjectsInSpheres.h"
#include "game/scenery/terrain/RandomizeHeights.h"
#include "game/scenery/terrain/SphericalCorridorGenerator.h"
#include "game/start/SteppedGame.h"
#include "tests/game/core/GameWorld.h"
#include "tests/game/scenery/Staged.h"

#include <gtest/gtest.h>

#include <bit>

namespace seededSeabedTest {

using engine::Scenes;

// Of every bit of the heights, and of which object stands where and how.
uint64_t Fingerprint() {
    uint64_t hash = 14695981039346656037u;
    // Works on the bit pattern, without any tolerance, so even 0 and -0 differ. Each step depends
    // on the one before, so the order of the values counts too; the product wraps around, as is
    // defined for unsigned numbers.
    auto add = [&](float value) { hash = (hash ^ std::bit_cast<uint32_t>(value)) * 1099511628211u; };
    std::ranges::for_each(engine::Terrain::Active()->Heights(), add);
    for (const Ref<engine::Object>& object : Scenes::Find<PlaceObjectsInSpheres>()->Instances()) {
        const Vec3 at = object->Place().Position(), up = object->Place().Up();
        // The length of the name tells the templates apart, Small from Largest. The y of the up
        // direction is left out, as it has length one and x and z already show the tilt.
        for (float value : {at.x, at.y, at.z, up.x, up.z, static_cast<float>(object->Name().Length())}) add(value);
    }
    return hash;
}

uint64_t GenerateFrom(int32_t seed) {
    // Seeding comes directly before generating, since any other draw from the shared generator in
    // between would shift all that follow.
    engine::Random::Shared().Seed(seed);
    Scenes::Find<RandomizeHeights>()->Generate();
    return Fingerprint();
}

Ref<engine::Object> Seabed(std::string_view objects) {
    engine::Templates::FromText(
        R"(<object name="Small" scale="10,1,4"><MeshHolder mesh="cube"/><MeshRenderer/></object>)", "Small");
    engine::Templates::FromText(
        R"(<object name="Largest" scale="4,1,30"><MeshHolder mesh="cube"/><MeshRenderer/></object>)", "Largest");
    // The last two templates exist to be refused: Point has a renderer but no mesh, and Unseen has
    // no renderer at all.
    engine::Templates::FromText(R"(<object name="Point"><MeshRenderer/></object>)", "Point");
    engine::Templates::FromText(R"(<object name="Unseen"/>)", "Unseen");
    // The corner lies at -200 and the terrain is 400 wide, so it is centred on the origin, as is
    // the volume of radius 150 in which the corridor is built.
    return Staged(fmt::format(R"(<object name="Seabed" pos="-200,-100,-200">
      <Terrain size="400,100,400" resolution="33"/>
      <RandomizeHeights perlin0Uv="0.11,0.13" perlin1Uv="0.31,0.37"/>
      <SphericalCorridorGenerator refinementIterations="1.5"><record field="generationVolume" radius="150"/></SphericalCorridorGenerator>
      <PlaceObjectsInSpheres generator="#" objects="{}"/>
    </object>)",
                              objects));
}

// Players with different builds meet in one room, so the number was written down by another process and must stay.
TEST(SeededSeabed, ASeedGivesTheSameBitsInEveryProcess) {
    GameWorld world;
    Ref<engine::Object> seabed = Seabed("Largest Small");
    EXPECT_NE(GenerateFrom(8), GenerateFrom(7));
    EXPECT_EQ(Fingerprint(), 8347675607717859172u);
    // Each placed object is a direct child of the seabed, and generating again must not leave
    // older ones behind.
    EXPECT_EQ(seabed->Place().ChildCount(), std::ssize(seabed->Find<PlaceObjectsInSpheres>()->Instances()));
    EXPECT_GT(seabed->Place().ChildCount(), 50);
    // HeightAt counts from the terrain's own base, which lies at y = -100, hence the subtraction.
    for (engine::Transform* placed : seabed->Place().Children())
        EXPECT_NEAR(placed->Position().y, engine::Terrain::Active()->HeightAt(placed->Position()) - 100, 0.01f);
}

TEST(SeededSeabed, ABattleTakesItFromItsRoom) {
    SteppedGame game;
    game.Play("battle team level=levelCTP04");
    // Taken before anything is generated anew, as the next line overwrites the heights and objects
    // of the battle.
    const uint64_t played = Fingerprint();
    // Building again in the same scene from the room's seed has to give the same bits, whatever
    // the battle has drawn since.
    EXPECT_EQ(GenerateFrom(MultiplayerUtilities::RoomProperties().At("randomSeed").As<int32_t>()), played);
}

TEST(SeededSeabed, TemplatesWithoutAFootprintAreRefusedAndNoneAtAllIsFine) {
    GameWorld world;
    EXPECT_THROW(Seabed("Small Point")->Find<PlaceObjectsInSpheres>()->Generate(), RangeError);
    EXPECT_THROW(Seabed("Small Unseen")->Find<PlaceObjectsInSpheres>()->Generate(), Error);
    Ref<engine::Object> bare = Seabed("");
    bare->Find<PlaceObjectsInSpheres>()->Generate();
    EXPECT_EQ(bare->Place().ChildCount(), 0);
}

TEST(SeededSeabed, CirclesPushEachOtherApartAndStayInside) {
    GameWorld world;
    Ref<SphericalCorridorGenerator> generator = Seabed("")->Find<SphericalCorridorGenerator>();
    // Held by reference, so that the assignment below changes the generator's own circles.
    auto& circles = generator->GetSpheres();
    // The first two share a centre and overlap by 30 + 10 = 40. One pass parts them by half of
    // that, 20, split 15 to 5 like their radii. The third reaches beyond the volume of 150 and is
    // moved in to 150 - 20 = 130 at full size. The fourth sticks out by only 0.1 and loses that
    // much of its radius.
    circles = {{{0, 0, 0}, 30}, {{0, 0, 0}, 10}, {{0, 0, 150}, 20}, {{0, 0, -130.1f}, 20}};
    generator->RefineOnce();
    EXPECT_TRUE(IsNear(circles[0].Position, {15, 0, 0})); // equal centres part along x, the larger one further
    EXPECT_TRUE(IsNear(circles[1].Position, {-5, 0, 0}));
    EXPECT_TRUE(IsNear(circles[2].Position, {0, 0, 130}));
    EXPECT_EQ(circles[2].Radius, 20);
    EXPECT_NEAR(circles[3].Radius, 19.9f, 0.001f); // it hardly moved, so it shrinks
}

} // namespace seededSeabedTest
