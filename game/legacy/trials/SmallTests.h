// Small experiments to put into a scene of one's own.
#pragma once

#include "engine/core/Behaviour.h"

namespace Keldrath {
class UIStatsRadar;
}
namespace engine {
class ParticleSystem;
}

// Gives a radar chart some ratings to show.
class Testing : public engine::Behaviour {
protected:
    void OnStarted() override;

private:
    Ref<Keldrath::UIStatsRadar> uiStatsRadarChart;
};

// Makes all particles alike in what chance gave them: each gets the size and spin that one seed draws.
class ParticleSystemTest : public engine::Behaviour {
protected:
    void OnLateFrame() override;

private:
    Ref<engine::ParticleSystem> _system; // unless set, that of its object
    int _randomSeed = 0;
};

// Logs how floats are truncated and how bits are read.
class SomeTest : public engine::Behaviour {
public:
    void TestRoundInt() const;
    void TestBinaryOperators() const;
};
