#include "game/scenery/terrain/SeabedLight.h"

#include "engine/render/Screen.h"
#include "engine/render/Shader.h"
#include "game/scenery/terrain/HullShadow.h"
#include "game/scenery/terrain/Landscape.h"
#include "game/scenery/terrain/RandomizeHeights.h"
#include "game/scenery/terrain/Scenery.h"

COMPONENT(SeabedLight, FIELD(_sun))

namespace {

// One bake: square pictures of values over the whole terrain.
class SeabedMap {
public:
    SeabedMap(const engine::Terrain& terrain, Vec3 toSun)
        : _terrain(terrain), _toSun(toSun), _slant(toSun.x / toSun.y, toSun.z / toSun.y),
          _origin(terrain.Position().x, terrain.Position().z), _cell(terrain.Size().x / Side) {
        for (int i = 0; i < Cells; i++) _height[i] = landscape::GroundAt(terrain, PlaceOf(i)).y;
    }

    void CastShadow(const engine::Mesh& mesh, const Mat4& place) {
        for (size_t t = 0; t < mesh.triangles.size(); t += 3) {
            auto corner = [&](size_t k) { return place.Point(mesh.vertices[mesh.triangles[t + k]]); };
            const Vec3 a = corner(0), u = corner(1) - a, v = corner(2) - a;
            const float steps = std::floor(1 + std::max(u.Length(), v.Length()) * 1.6f / _cell);
            for (float m = 0; m <= steps; m++)
                for (float n = 0; m + n <= steps; n++) {
                    Vec3 p = a + (u * m + v * n) / steps;
                    float& top = _roof[RayThrough(Vec2(p.x, p.z), p.y)];
                    top = std::max(top, p.y);
                }
        }
    }

    engine::Pixels Picture() const {
        using landscape::Ramp, landscape::Swell;
        const Field lit = Blurred(Sunlit(), 1), near = Blurred(_height, 3), wide = Blurred(_height, 14);
        engine::Pixels map{Side, Side, {}};
        map.rgba.reserve(Cells * 4);
        for (int i = 0; i < Cells; i++) {
            const Vec2 p = PlaceOf(i);
            const Vec3 normal = landscape::NormalAt(_terrain, p);
            const float patchy = Swell(p, 60, 1) + 0.7f * Swell(p, 17, 2), raised = _height[i] - wide[i];
            const float open = 0.7f + 0.035f * (_height[i] - near[i]) + 0.008f * raised;
            const float rock = Ramp(0.95f, 0.8f, normal.y + patchy * 0.12f);
            const float growth = Ramp(0.13f, 0.38f, patchy + 0.014f * std::abs(raised)) * Ramp(0.5f, 0.8f, normal.y);
            for (float value : {lit[i] * Dot(normal, _toSun), open, rock, growth})
                map.rgba.push_back(static_cast<uint8_t>(engine::Clamp01(value) * 255));
        }
        return map;
    }

private:
    static constexpr int Side = 512, Cells = Side * Side;
    static constexpr float RayDepth = 200; // a ray of the sun is filed under the cell in which it passes this depth
    using Field = std::vector<float>;

    Vec2 PlaceOf(int i) const {
        return _origin + Vec2(static_cast<float>(i % Side) + 0.5f, static_cast<float>(i / Side) + 0.5f) * _cell;
    }
    int CellAt(Vec2 p) const {
        Vec2 at = (p - _origin) / _cell;
        return std::clamp(static_cast<int>(at.y), 0, Side - 1) * Side + std::clamp(static_cast<int>(at.x), 0, Side - 1);
    }
    int RayThrough(Vec2 p, float height) const { return CellAt(p - _slant * (height + RayDepth)); }

    Field Sunlit() const {
        Field lit(Cells);
        for (int i = 0; i < Cells; i++) {
            const Vec2 p = PlaceOf(i);
            if (_roof[RayThrough(p, _height[i])] > _height[i] + 1) continue;
            float hidden = -3; // how far the ground reaches above the ray
            for (float up = 6; up < RayDepth && hidden < 3; up *= 1.25f)
                hidden = std::max(hidden, _height[CellAt(p + _slant * up)] - _height[i] - up);
            lit[i] = landscape::Ramp(3, -3, hidden);
        }
        return lit;
    }

    // A running mean along each row, twice; each pass swaps rows and columns.
    static Field Blurred(Field field, int reach) {
        Field turned(Cells);
        for (int pass = 0; pass < 2; pass++) {
            for (int row = 0; row < Side; row++) {
                auto at = [&](int column) { return field[row * Side + std::clamp(column, 0, Side - 1)]; };
                float sum = 0;
                for (int k = -reach; k <= reach; k++) sum += at(k);
                for (int column = 0; column < Side; column++) {
                    turned[column * Side + row] = sum / static_cast<float>(2 * reach + 1);
                    sum += at(column + reach + 1) - at(column - reach);
                }
            }
            field.swap(turned);
        }
        return field;
    }

    const engine::Terrain& _terrain;
    Vec3 _toSun;
    Vec2 _slant, _origin;
    float _cell;
    Field _height = Field(Cells);
    Field _roof = Field(Cells, -1000); // the highest thing on each ray of the sun
};

} // namespace

void SeabedLight::OnStarted() {
    Bake();
    if (Ref<RandomizeHeights> seeded = Find<RandomizeHeights>(engine::Up)) // in case the room keeps it waiting
        seeded->OnGenerated.Subscribe(this, &SeabedLight::Bake);
}

void SeabedLight::OnDestroyed() { engine::Shader::Globals().Remove("_SeabedMap"); }

void SeabedLight::Bake() {
    if (!engine::Screen::HasGraphics()) return;
    _terrain = Find<engine::Terrain>(engine::Up);
    SeabedMap map(*_terrain, -_sun->Forward());
    for (const Scenery::Copy& copy : Find<Scenery>(engine::Up)->Copies())
        if (!copy.patch->IsCard()) map.CastShadow(*copy.patch->mesh, copy.place);
    _baked = _shown = map.Picture();
    _shadows.clear();
    _map = New<engine::Texture>(_baked);
    _map->SetFilter(engine::TextureFilter::Bilinear);
    engine::Shader::SetGlobal("_SeabedMap", _map);
}

// ---- the boats' shadows

void SeabedLight::OnLateFrame() {
    if (!_map || engine::Screen::SkipsDrawing) return;
    for (const Patch& old : _shadows)
        for (int row = old.y; row < old.y + old.height; row++) {
            const int from = (row * _baked.width + old.x) * 4;
            std::copy_n(&_baked.rgba[from], old.width * 4, &_shown.rgba[from]);
        }
    const size_t before = _shadows.size();
    for (const HullShadow* hull : HullShadow::Seen()) Darken(*hull);
    for (const Patch& patch : _shadows) Show(patch);
    _shadows.erase(_shadows.begin(), _shadows.begin() + static_cast<ptrdiff_t>(before));
}

void SeabedLight::Darken(const HullShadow& hull) {
    const engine::Terrain& terrain = *_terrain;
    const Vec3 place = hull.Place().Position();
    const HullShadow::Blot blot = hull.On(landscape::GroundAt(terrain, {place.x, place.z}).y);
    if (blot.strength <= 0) return;
    const Vec2 origin(terrain.Position().x, terrain.Position().z);
    const float cell = terrain.Size().x / static_cast<float>(_baked.width);
    auto first = [&](float at) { return std::clamp(static_cast<int>(at / cell), 0, _baked.width - 1); };
    const Vec2 low = blot.middle - origin - Vec2(blot.halfLength, blot.halfLength);
    const int x = first(low.x), y = first(low.y), right = first(low.x + 2 * blot.halfLength),
              top = first(low.y + 2 * blot.halfLength);
    for (int row = y; row <= top; row++)
        for (int column = x; column <= right; column++) {
            const Vec2 from =
                origin + Vec2(static_cast<float>(column) + 0.5f, static_cast<float>(row) + 0.5f) * cell - blot.middle;
            const Vec2 at(Dot(from, {blot.ahead.y, -blot.ahead.x}) / blot.halfWidth,
                          Dot(from, blot.ahead) / blot.halfLength);
            const float left = 1 - blot.strength * std::max(0.f, 1 - at.LengthSquared());
            uint8_t* light = &_shown.rgba[(row * _baked.width + column) * 4];
            for (int i = 0; i < 2; i++)
                light[i] = static_cast<uint8_t>(static_cast<float>(light[i]) * left); // sun, open sky
        }
    _shadows.push_back({x, y, right - x + 1, top - y + 1});
}

void SeabedLight::Show(const Patch& patch) {
    _rows.clear();
    for (int row = patch.y; row < patch.y + patch.height; row++) {
        const auto from = _shown.rgba.begin() + (row * _shown.width + patch.x) * 4;
        _rows.insert(_rows.end(), from, from + patch.width * 4);
    }
    _map->Write(patch.x, patch.y, patch.width, patch.height, _rows);
}
