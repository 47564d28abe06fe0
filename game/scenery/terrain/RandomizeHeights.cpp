#include "game/scenery/terrain/RandomizeHeights.h"

#include "engine/maths/Noise.h"
#include "engine/maths/Random.h"
#include "engine/terrain/Terrain.h"
#include "game/net/rooms/RoomClient.h"
#include "game/scenery/terrain/PlaceObjectsInSpheres.h"

COMPONENT(RandomizeHeights, FIELD(_height0Scale), FIELD(_perlin0Uv), FIELD(_height1Scale), FIELD(_perlin1Uv))

engine::Routine RandomizeHeights::GenerateForRoom() {
    Service<RoomClient> rooms;
    auto roomHas = [&](const char* key) { return rooms->LastRoom() && rooms->LastRoom()->Properties().Has(key); };
    if (!rooms->IsOffline()) {
        while (!rooms->CurrentRoom()) co_await engine::NextFrame();
        while (!roomHas("C2")) co_await engine::NextFrame();
    }
    if (roomHas("randomSeed"))
        engine::Random::Shared().Seed(rooms->LastRoom()->Properties().At("randomSeed").As<int32_t>());
    Generate();
}

void RandomizeHeights::Generate() {
    auto drawShift = [] {
        const auto row = static_cast<float>(engine::Random::Shared().Range(0, 2));
        return Vec2(row, static_cast<float>(engine::Random::Shared().Range(0, 2)));
    };
    const Vec2 shift0 = drawShift();
    const Vec2 shift1 = drawShift();

    Ref<engine::Terrain> terrain = engine::Terrain::Active();
    const auto resolution = static_cast<float>(terrain->Resolution());
    std::vector<float> heights;
    heights.reserve(terrain->Heights().size());
    for (float i = 0; i < resolution; i++)
        for (float j = 0; j < resolution; j++) {
            auto octave = [&](Vec2 step, Vec2 shift) {
                return engine::Noise(step.x * i + shift.x, step.y * j + shift.y);
            };
            heights.push_back(octave(_perlin0Uv, shift0) * _height0Scale + octave(_perlin1Uv, shift1) * _height1Scale);
        }
    terrain->SetHeights(heights);
    Find<PlaceObjectsInSpheres>()->Generate();
    OnGenerated();
}
