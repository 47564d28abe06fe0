// Components that draw what a sampler gives, with the debug windows' lines (F1).
#pragma once

#include "engine/core/Behaviour.h"

// Marks the ground below its object, with the normal there.
class TerrainSamplingTest : public engine::Behaviour {
protected:
    void OnFrame() override;
};

ENUM_HERE(TestDistribution, Cone, Sphere)

// Shows the directions in which a cluster torpedo would scatter, turned anew in each frame.
class DirectionsSamplingTest : public engine::Behaviour {
protected:
    void OnFrame() override;

private:
    TestDistribution _testDistribution = TestDistribution::Cone;
    int _numSamples = 16; // 1 to 64
    float _maxTheta = 1;  // radians, up to π
};
