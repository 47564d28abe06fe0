#include "game/scenery/terrain/PlaceObjectsInSpheres.h"

#include "engine/maths/Random.h"
#include "game/scenery/terrain/Landscape.h"
#include "game/scenery/terrain/SphericalCorridorGenerator.h"

#include <cfloat>

COMPONENT(PlaceObjectsInSpheres, FIELD(_objects), FIELD(_generator), FIELD(_minSpawnChance))

Vec3 PlaceObjectsInSpheres::EstimateObjectSize(const engine::Object& object) {
    std::optional<Bounds> all;
    object.Each<engine::Renderer>(engine::Down, engine::AlsoInactive, [&](engine::Renderer& renderer) {
        all = all ? all->With(renderer.WorldBounds()) : renderer.WorldBounds();
    });
    if (!all) throw Error(fmt::format("{} has no renderer to be measured by", object.Name()));
    return all->Size();
}

float PlaceObjectsInSpheres::EstimateObjectRadius(const engine::Object& object) {
    const Vec3 size = EstimateObjectSize(object);
    return 0.5f * std::max(size.x, size.z);
}

void PlaceObjectsInSpheres::Generate() {
    auto radiusOf = [](const Ref<engine::Object>& object) { return EstimateObjectRadius(*object); };
    _objectRadii.clear();
    std::ranges::transform(_objects, std::back_inserter(_objectRadii), radiusOf);
    std::ranges::sort(_objectRadii);
    std::ranges::stable_sort(_objects, {}, radiusOf);
    if (_objects.empty())
        _generator->SetMinMaxRadus(FLT_MAX, -FLT_MAX); // no circle is that large
    else
        _generator->SetMinMaxRadus(_objectRadii.front(), _objectRadii.back());
    _generator->Generate();
    DoPlacement();
}

void PlaceObjectsInSpheres::DoPlacement() {
    for (const Ref<engine::Object>& instance : std::exchange(_objectInstances, {}))
        if (instance) instance->DestroyNow();
    engine::Random& random = engine::Random::Shared();
    for (const SphericalCorridorGenerator::Sphere& circle : _generator->GetSpheres()) {
        if (random.Value() > _minSpawnChance) continue;
        auto fitting = static_cast<int>(std::ranges::upper_bound(_objectRadii, circle.Radius) - _objectRadii.begin());
        if (fitting > 0) Stand(*_objects[static_cast<size_t>(random.Range(0, fitting))], circle.Position);
    }
}

void PlaceObjectsInSpheres::Stand(const engine::Object& original, Vec3 at) {
    const engine::Terrain& terrain = *engine::Terrain::Active();
    const Vec2 p(at.x, at.z);
    const Quat tilt = engine::FromTo(Vec3::Up(), landscape::NormalAt(terrain, p));
    _objectInstances.push_back(original.Copy({.parent = &Owner(),
                                              .position = landscape::GroundAt(terrain, p),
                                              .rotation = tilt * original.Place().Rotation()}));
}
