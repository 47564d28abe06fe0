/*
 * Holds three separate experiments: one hands fixed ratings to a chart at the start, one
 * overwrites the size and spin of all particles in each frame, and one logs number conversions
 * when its handlers are called.
 */
#include "game/legacy/trials/SmallTests.h"

#include "engine/maths/Random.h"
#include "engine/render/ParticleSystem.h"
#include "game/ui/hangar/panels/UIStatsRadar.h"

void Testing::OnStarted() { uiStatsRadarChart->SetStats(New<Keldrath::StatsPointClass>(6, 1, 4, 2)); }

void ParticleSystemTest::OnLateFrame() {
    if (!_system) _system = Find<engine::ParticleSystem>();
    // A new generator with the same seed repeats its draws, so the values stay the same from frame
    // to frame as long as the ranges do. Swapping the two draws would change both.
    engine::Random chance(_randomSeed);
    float size = chance.Range(_system->startSize.x, _system->startSize.y);
    float spin = chance.Range(_system->spin.x, _system->spin.y);
    for (engine::Particle& particle : _system->Particles()) {
        particle.size = size;
        particle.spin = spin;
    }
}

void SomeTest::TestRoundInt() const {
    float value = 2;
    for (int i = 0; i < 10; i++) {
        value += 0.1f;
        // The cast cuts the fraction off and doesn't round: about 2.7 is logged as 2.
        Log::Info("f:{} - i:{}", value, static_cast<int>(value));
    }
}

void SomeTest::TestBinaryOperators() const {
    for (int count = 0; count < 3; count++) {
        if (count > 0) Log::Info("-------------");
        // The shift binds tighter than `&`, so this reads one bit, the lowest first: 2 logs 0, 1,
        // 0, 0.
        for (int bit = 0; bit < 4; bit++) Log::Info("{}", count >> bit & 1);
    }
}

COMPONENT(Testing, FIELD(uiStatsRadarChart))
COMPONENT(ParticleSystemTest, FIELD(_system), FIELD(_randomSeed))
COMPONENT(SomeTest, HANDLER(TestRoundInt), HANDLER(TestBinaryOperators))
