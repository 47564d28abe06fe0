/*
 * Turns the listed places into matrices once, at creation, and hands them to a renderer group at
 * enabling, which draws them each frame. The group only looks into `_transforms`, so a change of
 * that vector's size has to be followed by SetTransforms, as in Generate.
 */
#include "game/scenery/look/InstanceRenderer.h"

#include "engine/maths/Random.h"

DATA(InstancePlace, FIELD(pos), FIELD(rot), FIELD(scale))
COMPONENT(InstanceRenderer, FIELD(_places), FIELD(_mesh), FIELD(_material), FIELD(_scaleMinMax), FIELD(_radius),
          FIELD(_minCount), FIELD(_maxCount), FIELD(_enableFalloff), HANDLER(Generate))

void InstanceRenderer::OnCreated() {
    for (const InstancePlace& place : _places)
        _transforms.push_back(Mat4::Place(place.pos, Quat::Euler(place.rot), Vec3(place.scale)));
}

void InstanceRenderer::OnEnabled() { _rendererGroup.emplace(_mesh, _material).SetTransforms(_transforms); }

void InstanceRenderer::Generate() {
    engine::Random& random = engine::Random::Shared();
    // A negative draw gives an empty cloud instead of a huge size.
    _transforms.resize(static_cast<size_t>(std::max(0, random.Range(_minCount, _maxCount))));
    for (Mat4& transform : _transforms) {
        const float distance = random.Range(-_radius, _radius);
        const Vec3 offset = random.InSphere().Normalized() * distance;
        // With a radius of 15, a copy 6 units out keeps 1 - 6 / 15 = 0.6 of its drawn scale.
        const float falloff = _enableFalloff && _radius > 0 ? 1 - offset.Length() / _radius : 1;
        const auto turn = static_cast<float>(random.Range(0, 360));
        const float scale = random.Range(_scaleMinMax.x, _scaleMinMax.y) * falloff;
        transform = Mat4::Place(Place().Position() + offset, Quat::Euler(-90, turn, 0), Vec3(scale));
    }
    if (_rendererGroup) _rendererGroup->SetTransforms(_transforms);
}
