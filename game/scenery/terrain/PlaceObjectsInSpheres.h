// Strews copies of templates over the active terrain: at most one into each circle of its generator, chosen among those
// that fit, and tilted to the ground. It draws from the shared generator, in an order that all players rely on.
#pragma once

#include "engine/core/Behaviour.h"

class SphericalCorridorGenerator;

class PlaceObjectsInSpheres : public engine::Behaviour {
public:
    void Generate(); // in place of the last copies; throws for a template without a footprint
    const std::vector<Ref<engine::Object>>& Instances() const { return _objectInstances; }

private:
    static Vec3 EstimateObjectSize(const engine::Object& object);
    static float EstimateObjectRadius(const engine::Object& object);
    void DoPlacement();
    void Stand(const engine::Object& original, Vec3 at);

    std::vector<Ref<engine::Object>> _objects; // smallest first, once it has generated
    Ref<SphericalCorridorGenerator> _generator;
    float _minSpawnChance = 0.5f;

    std::vector<float> _objectRadii;
    std::vector<Ref<engine::Object>> _objectInstances;
};
