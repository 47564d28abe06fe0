#include "game/scenery/terrain/SphericalCorridorGenerator.h"

#include "engine/maths/Noise.h"
#include "engine/maths/Random.h"

using CorridorSphere = SphericalCorridorGenerator::Sphere;
DATA(CorridorSphere, FIELD(Position, "position"), FIELD(Radius, "radius"))
COMPONENT(SphericalCorridorGenerator, FIELD(_generationVolume), FIELD(_minSphereRadius), FIELD(_maxSphereRadius),
          FIELD(_refinementIterations), HANDLER(RefineOnce))

void SphericalCorridorGenerator::Sphere::Push(Vec3 by) {
    Position += by;
    TotalForce += by;
    ForcesCount++;
}

void SphericalCorridorGenerator::SetMinMaxRadus(float minRadius, float maxRadius) {
    _minSphereRadius = minRadius;
    _maxSphereRadius = maxRadius;
}

void SphericalCorridorGenerator::Generate() {
    GenerateCircles();
    for (float pass = 0; pass < _refinementIterations; pass++) RefineOnce();
}

void SphericalCorridorGenerator::GenerateCircles() {
    _spheres.clear();
    if (!(_minSphereRadius > 0))
        throw RangeError(fmt::format("circles from a radius of {} never fill a volume", _minSphereRadius));
    for (float left = CalculateVolume(_generationVolume); left > _minSphereRadius;) {
        const Vec3 position = GenerateRandomPointIn(_generationVolume);
        _spheres.push_back({position, engine::Random::Shared().Range(_minSphereRadius, _maxSphereRadius)});
        left -= CalculateVolume(_spheres.back());
    }
}

float SphericalCorridorGenerator::CalculateVolume(const Sphere& sphere) {
    return sphere.Radius * sphere.Radius * 3.1415927f;
}

Vec3 SphericalCorridorGenerator::GenerateRandomPointIn(const Sphere& volume) {
    const float angle = engine::Random::Shared().Range(0.f, 359.f);
    const float distance = engine::Random::Shared().Range(0.f, volume.Radius);
    return {distance * engine::CosExact(angle), 0, -distance * engine::SinExact(angle)};
}

void SphericalCorridorGenerator::RefineOnce() {
    CalculateForces();
    ApplyForces(0);
}

void SphericalCorridorGenerator::CalculateForces() {
    for (size_t k = 0; k < _spheres.size(); k++) {
        for (size_t m = k + 1; m < _spheres.size(); m++) ApplyRepellingForce(_spheres[k], _spheres[m]);
        ApplyBoundingForce(_spheres[k]);
    }
}

void SphericalCorridorGenerator::ApplyRepellingForce(Sphere& a, Sphere& b) {
    const Vec3 apart = a.Position - b.Position;
    const float distance = apart.Length(), both = a.Radius + b.Radius;
    if (distance >= both) return;
    const Vec3 push = (distance > 0 ? apart / distance : Vec3::Right()) * ((both - distance) * 0.5f);
    a.Push(push * a.Radius / both);
    b.Push(-(push * b.Radius / both));
}

void SphericalCorridorGenerator::ApplyBoundingForce(Sphere& sphere) const {
    const Vec3 inwards = _generationVolume.Position - sphere.Position;
    const float outside = sphere.Radius + inwards.Length() - _generationVolume.Radius;
    if (outside > 0) sphere.Push(inwards.Normalized() * outside);
}

void SphericalCorridorGenerator::ApplyForces(size_t startingIndex) {
    for (size_t i = startingIndex; i < _spheres.size(); i++) ApplyForce(_spheres[i]);
}

// A circle that was pushed but hardly moved is stuck, and shrinks.
void SphericalCorridorGenerator::ApplyForce(Sphere& sphere) {
    const float moved = sphere.TotalForce.Length();
    if (sphere.ForcesCount >= 1 && moved / static_cast<float>(sphere.ForcesCount) < sphere.Radius * 0.01f)
        sphere.Radius -= moved;
    sphere.TotalForce = {};
    sphere.ForcesCount = 0;
}
