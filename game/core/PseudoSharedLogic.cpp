/*
 * Gives the modules their way back to the shell, and draws random numbers from a seed in the older
 * save.
 */
#include "game/core/PseudoSharedLogic.h"

#include <cmath>

const Ref<PseudoDefinitions>& PseudoBaseModule::Defs() const { return PseudoSharedLogic.Defs; }
PseudoContext& PseudoBaseModule::PseudoContext() const { return *PseudoSharedLogic.PseudoContext; }

float RandomModuleOld::Random() const {
    constexpr int32_t MaxSeed = 233280;
    int32_t& seed = State()->RandomSeed;
    // In 64 bits, as 233279 * 9301 is above the int32_t limit. Seed 0 becomes 49297, which gives
    // about 0.211.
    seed = static_cast<int32_t>((static_cast<int64_t>(seed) * 9301 + 49297) % MaxSeed);
    return static_cast<float>(seed) / MaxSeed;
}

float RandomModuleOld::RandomFloat(float min, float max) const { return std::abs(max - min) * Random() + min; }
