#include "game/scenery/terrain/Scenery.h"

#include "engine/core/Layers.h"
#include "engine/core/Tags.h"
#include "engine/maths/Random.h"
#include "engine/physics/MeshCollider.h"
#include "game/scenery/terrain/Landscape.h"

DATA(Patch, FIELD(mesh), FIELD(material), FIELD(at), FIELD(spread), FIELD(count), FIELD(clump), FIELD(size),
     FIELD(turn), FIELD(heights), FIELD(level), FIELD(shape), FIELD(lift), FIELD(lean), FIELD(sight), FIELD(solid),
     FIELD(hangs), FIELD(once))
COMPONENT(Scenery, BASE(engine::Renderer), FIELD(_patches))

namespace {
constexpr float StrewnReach = 980; // of patches that name no places
constexpr float ClumpReach = 22;
constexpr float CardIsFar = 16; // times its radius
} // namespace

void Scenery::OnCreated() {
    Ref<engine::Terrain> terrain = Find<engine::Terrain>();
    _bounds = terrain->WorldBounds();
    _farCards.resize(_patches.size());
    for (const Patch& patch : _patches) Strew(*terrain, patch);
}

void Scenery::Strew(const engine::Terrain& terrain, const Patch& patch) {
    engine::Random random(patch.count); // its own, so that a new patch moves no other
    auto around = [&](float most) {
        float x = random.Range(-most, most);
        return Vec2(x, random.Range(-most, most));
    };
    for (Vec2 middle : patch.at.empty() ? std::vector<Vec2>(1) : patch.at)
        for (int i = 0; i < patch.count; i++) {
            Vec2 spot = middle + around(patch.at.empty() ? StrewnReach : patch.spread);
            for (int k = 0; k < patch.clump; k++) {
                Vec2 p = spot + around(k ? ClumpReach : 0);
                float size = random.Range(patch.size.x, patch.size.y);
                float turn = random.Range(patch.turn.x, patch.turn.y);
                Put(terrain, patch, p, size, turn);
                if (!patch.once) Put(terrain, patch, -p, size, turn + 180);
            }
        }
}

void Scenery::Put(const engine::Terrain& terrain, const Patch& patch, Vec2 p, float size, float turn) {
    Vec3 at = landscape::GroundAt(terrain, p);
    const float level = landscape::NormalAt(terrain, p).y;
    if (at.y < patch.heights.x || at.y > patch.heights.y || level < patch.level.x || level > patch.level.y) return;

    at.y = (patch.hangs ? 0 : at.y) + patch.lift;
    const Vec3 scale = patch.shape * size;
    const Quat rotation = Quat::Euler(patch.lean, turn, 0);
    const Mat4 place = Mat4::Place(at, rotation, scale);
    const Bounds& bounds = patch.mesh->bounds;
    _copies.push_back({&patch, place.Point(bounds.centre), (bounds.half * scale).Length(), place});
    if (!patch.solid) return;

    Ref<engine::Object> solid = engine::Object::Create(patch.mesh->Name(), &Owner());
    solid->SetLayer(engine::Layers::Named("Foreground"));
    engine::Tags::Add(*solid, "Ground");
    solid->Place().SetPositionAndRotation(at, rotation);
    solid->Place().SetLocalScale(scale);
    solid->Add<engine::MeshCollider>()->SetMesh(patch.mesh);
}

// Cards are see-through and sorted from the back, which breaks them into many draws. For far ones the order does not
// show, so those of a patch go in one draw, which is sorted by the farthest.
void Scenery::AddTo(engine::DrawList& list) {
    const Mat4& lens = list.view->projection;
    const Vec3 eye = list.view->cameraPosition.XYZ();
    const bool covered = !!SharedMaterial;
    for (std::vector<Mat4>& cards : _farCards) cards.clear();
    for (const Copy& copy : _copies) {
        const Patch& patch = *copy.patch;
        const float sight = patch.sight + copy.radius;
        if ((copy.centre - eye).LengthSquared() > sight * sight || (list.auxiliary && !patch.solid)) continue;
        if (covered && patch.IsCard()) continue;
        const Vec3 seen = list.view->view.Point(copy.centre);
        const float ahead = copy.radius * 2 - seen.z;
        if (std::abs(seen.x) * lens[0][0] > ahead || std::abs(seen.y) * lens[1][1] > ahead + copy.radius) continue;
        if (patch.IsCard() && -seen.z > copy.radius * CardIsFar)
            _farCards[static_cast<size_t>(&patch - _patches.data())].push_back(copy.place);
        else
            list.Add(list.Fitting(*patch.mesh, copy.place), covered ? SharedMaterial : patch.material, copy.place);
    }
    for (size_t i = 0; i < _patches.size(); i++) {
        std::vector<Mat4>& cards = _farCards[i];
        if (cards.empty()) continue;
        auto depth = [&](const Mat4& place) { return -list.view->view.Point(place[3].XYZ()).z; };
        std::swap(cards.front(), *std::ranges::max_element(cards, {}, depth));
        list.Add(*_patches[i].mesh, _patches[i].material, cards);
    }
}
