#include "game/scenery/terrain/Seabed.h"

#include "engine/render/Shader.h"
#include "game/scenery/terrain/Landscape.h"

DATA(Stroke, FIELD(along), FIELD(to), FIELD(width), FIELD(slope), FIELD(crags))
COMPONENT(Seabed, FIELD(_floor), FIELD(_dunes), FIELD(_rim), FIELD(_seed), FIELD(_sand), FIELD(_rock), FIELD(_growth),
          FIELD(_strokes))

namespace {

constexpr float RimFoot = 750, RimTop = 880; // from the middle, across the field
constexpr float LongerBy = 160;              // half the field's length, less half its width
constexpr float LedgeHeight = 34;

// Both keep the seabed equal under a half turn: the first as a height, the second as a shift.
float EvenSwell(Vec2 p, float size, float seed) {
    return landscape::Swell(p, size, seed) + landscape::Swell(-p, size, seed);
}
float OddSwell(Vec2 p, float size, float seed) {
    return landscape::Swell(p, size, seed) - landscape::Swell(-p, size, seed);
}

} // namespace

float Stroke::DistanceTo(Vec2 p) const {
    float least = (p - along.at(0)).Length();
    for (size_t i = 1; i < along.size(); i++) {
        Vec2 way = along[i] - along[i - 1], from = p - along[i - 1];
        least = std::min(least, (from - way * engine::Clamp01(Dot(from, way) / Dot(way, way))).Length());
    }
    return least;
}

void Seabed::OnCreated() {
    engine::Shader::SetGlobal("_Sand", _sand);
    engine::Shader::SetGlobal("_Rock", _rock);
    engine::Shader::SetGlobal("_Growth", _growth);

    Ref<engine::Terrain> terrain = Find<engine::Terrain>();
    const Vec3 corner = terrain->Position(), size = terrain->Size();
    const auto last = static_cast<float>(terrain->Resolution() - 1);
    std::vector<float> heights;
    heights.reserve(terrain->Heights().size());
    for (float i = 0; i <= last; i++)
        for (float j = 0; j <= last; j++) {
            Vec2 p(corner.x + size.x * j / last, corner.z + size.z * i / last);
            heights.push_back((HeightAt(p) - corner.y) / size.y);
        }
    terrain->SetHeights(heights);
}

float Seabed::HeightAt(Vec2 p) const {
    using engine::Lerp, landscape::Ramp;
    // Lines are measured from a shifted point, which bends them.
    const Vec2 bent = p + Vec2(OddSwell(p, 170, _seed + 1), OddSwell(p, 170, _seed + 2)) * 45 +
                      Vec2(OddSwell(p, 52, _seed + 3), OddSwell(p, 52, _seed + 4)) * 24;
    float height = _floor + _dunes * (EvenSwell(p, 240, _seed) + 0.35f * EvenSwell(p, 75, _seed + 5));
    float stony = 0;
    auto draw = [&](float to, float share, float crags) {
        height = Lerp(height, to, share);
        stony = Lerp(stony, crags, share * 3);
    };

    const float across = std::abs(bent.x), along = std::abs(bent.y) - LongerBy;
    const float out = std::max({across, along, (across + along) * 0.62f}); // an octagon
    draw(_rim + 70 * EvenSwell(p, 260, _seed + 6), Ramp(RimFoot, RimTop, out), 1);
    for (const Stroke& stroke : _strokes) {
        float distance = std::min(stroke.DistanceTo(bent), stroke.DistanceTo(-bent));
        draw(stroke.to, Ramp(stroke.width + stroke.slope, stroke.width, distance), stroke.crags);
    }

    height += stony * (26 * EvenSwell(p, 90, _seed + 7) + 9 * EvenSwell(p, 31, _seed + 8));
    const float ledge = std::floor(height / LedgeHeight) * LedgeHeight;
    return Lerp(height, ledge + LedgeHeight * Ramp(ledge + 7, ledge + 27, height), stony * 0.6f);
}
