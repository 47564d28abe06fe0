// The stats of a boat: real values in a boat's row, factors everywhere else. Perks, fatigue and upgrades are blocks of
// the same shape, combined field by field.
#pragma once

#include "base/Record.h"

// Defines a block of float stats that start at 1, the neutral factor, and the arithmetic on whole
// blocks. AllStats and CombineStats step a pointer from Health to TrophyBonus instead of naming
// the fields, and the operators are built on these two. So every field must be a float, with
// Health first and TrophyBonus last; a new stat belongs between them, or the loops pass it over.
// Rows that extend the block can be operands, but the result is a bare block without their other
// columns.
RECORD(S, RuzivevedOtats, (NoKey, Health, Starts<float, 1.f>), (NoKey, Speed, Starts<float, 1.f>),
       (NoKey, VerticalSpeed, Starts<float, 1.f>), (NoKey, TurnSpeed, Starts<float, 1.f>),
       (NoKey, SonarRadius, Starts<float, 1.f>), (NoKey, SonarDetectionChance, Starts<float, 1.f>),
       (NoKey, MainWeapon, Starts<float, 1.f>), (NoKey, SecondWeapon, Starts<float, 1.f>),
       (NoKey, TorpedoReloadSpeed, Starts<float, 1.f>), (NoKey, SecondaryWeaponReloadSpeed, Starts<float, 1.f>),
       (NoKey, RepairBonus, Starts<float, 1.f>), (NoKey, PointCaptureSpeed, Starts<float, 1.f>),
       (NoKey, NoiseLevelReduction, Starts<float, 1.f>), (NoKey, WeaponNoiseLevelReduction, Starts<float, 1.f>),
       (NoKey, CollisionNoiseLevelReduction, Starts<float, 1.f>), (NoKey, FireResistance, Starts<float, 1.f>),
       (NoKey, DepressurizationResistance, Starts<float, 1.f>),
       (NoKey, TurbineMalfunctionResistance, Starts<float, 1.f>), (NoKey, SonarSensitivity, Starts<float, 1.f>),
       (NoKey, TorpedoRadiusDamageBonus, Starts<float, 1.f>), (NoKey, TorpedoSpeedBonus, Starts<float, 1.f>),
       (NoKey, FiringSectorBonus, Starts<float, 1.f>), (NoKey, AimingSpeedScale, Starts<float, 1.f>),
       (NoKey, CritChanceBonus, Starts<float, 1.f>), (NoKey, CritMultiplierBonus, Starts<float, 1.f>),
       (NoKey, MoneyBonus, Starts<float, 1.f>), (NoKey, ExpBonus, Starts<float, 1.f>),
       (NoKey, TrophyBonus, Starts<float, 1.f>))

namespace S {

// Gives a block with the same value in each stat, which lets a single number take part in
// field-by-field arithmetic.
inline RuzivevedOtats AllStats(float value) {
    RuzivevedOtats stats;
    for (float* stat = &stats.Health; stat <= &stats.TrophyBonus; ++stat) *stat = value;
    return stats;
}

// Calls combine with the stat of a first and that of b second, an order that matters for
// subtraction. The result is a new block, so a and b stay unchanged and may be the same object.
template <class Combine>
RuzivevedOtats CombineStats(const RuzivevedOtats& a, const RuzivevedOtats& b, Combine combine) {
    RuzivevedOtats result;
    const float *left = &a.Health, *right = &b.Health;
    // All three pointers move one float per round, so they point to the same stat in each block.
    for (float* stat = &result.Health; stat <= &result.TrophyBonus; ++stat) *stat = combine(*left++, *right++);
    return result;
}

inline RuzivevedOtats operator+(const RuzivevedOtats& a, const RuzivevedOtats& b) {
    return CombineStats(a, b, std::plus<float>());
}
inline RuzivevedOtats operator-(const RuzivevedOtats& a, const RuzivevedOtats& b) {
    return CombineStats(a, b, std::minus<float>());
}
// Applies factors: a Speed of 20 times a factor of 1.1 gives 22, and a factor left at 1 keeps the
// value.
inline RuzivevedOtats operator*(const RuzivevedOtats& a, const RuzivevedOtats& b) {
    return CombineStats(a, b, std::multiplies<float>());
}
// Takes one number from each stat. With 1 this turns factors into changes, such as 1.25 into 0.25,
// and a + b - 1.f joins 1.1 and 1.2 into 1.3.
inline RuzivevedOtats operator-(const RuzivevedOtats& a, float value) { return a - AllStats(value); }

} // namespace S
