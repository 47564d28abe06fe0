// Fills a level disc with random circles, and pushes them apart and inside, for PlaceObjectsInSpheres. Circles are born
// around the world's origin but bounded around the volume's centre, so keep that at the origin. All players must make
// the same draws from the shared generator: their order and the arithmetic must stay.
#pragma once

#include "engine/core/Behaviour.h"

class SphericalCorridorGenerator : public engine::Behaviour {
public:
    struct Sphere {
        Vec3 Position;
        float Radius = 0;
        Vec3 TotalForce{}; // how far it was pushed in this pass
        int ForcesCount = 0;

        void Push(Vec3 by);
    };

    void SetMinMaxRadus(float minRadius, float maxRadius);
    void Generate(); // throws RangeError unless the smallest radius is above 0
    void RefineOnce();
    std::vector<Sphere>& GetSpheres() { return _spheres; }

private:
    void GenerateCircles();
    void CalculateForces();
    void ApplyForces(size_t startingIndex);
    void ApplyBoundingForce(Sphere& sphere) const;
    static float CalculateVolume(const Sphere& sphere); // its area
    static Vec3 GenerateRandomPointIn(const Sphere& volume);
    static void ApplyRepellingForce(Sphere& a, Sphere& b);
    static void ApplyForce(Sphere& sphere);

    Sphere _generationVolume;
    float _minSphereRadius = 0, _maxSphereRadius = 0;
    float _refinementIterations = 1; // rounded up
    std::vector<Sphere> _spheres;
};
