// A participant's multipliers and overrides, read wherever damage, reloading, speed, noise or rewards are worked out.
// Emblems set theirs once and add up. Abilities write theirs while they run and do not stack: of two that raise the
// same figure the stronger one holds.
#pragma once

#include "base/Event.h"
#include "base/List.h"
#include "base/String.h"

namespace rooms {
class StreamReader;
class StreamWriter;
} // namespace rooms

class ConsumableModuleBuff {
public:
    explicit ConsumableModuleBuff(const List<String>& moduleIds);

    // ---- of emblems
    float DamageMultiplier = 1;
    float MaxHpMultiplier = 1;
    float ReloadSpeedMultiplier = 1; // a factor of the reload time
    float XpMultiplier = 1;
    float MoneyMultiplier = 1;
    float TrophyMultiplier = 1;

    // ---- of abilities, which each copy sets for itself
    float UltimateRangeMultiplier = 1;
    float FireSectorAngleOverride_Secondary = -1; // counts when above 0
    String SecondaryProjectileIdOverride = "";
    float FireSectorAngleOverride_Main() const { return fireSectorAngleOverride_Main; }
    void SetFireSectorAngleOverride_Main(float angle);
    Event<> onMainFireAngleOverride;

    // ---- of abilities, as the owner streams them. Where 0 is neutral, the factor is 1 + the value.
    float UltimateDamageMultiplier = 0;
    float UltimateNoiseMultiplier = 1;
    float UltimateReloadSpeedMultiplier = 0;
    float UltimateSpeedMultipler = 0;
    float UltimateCritChanceAdd = 0;
    String UltimateProjectileStatusOverride = "";
    float UltimateStatusChanceOverride = 0;
    float UltimateIncomingDamageReduce = 0;

    void WriteState(rooms::StreamWriter& state) const;
    void ReadState(rooms::StreamReader& state);

private:
    float fireSectorAngleOverride_Main = -1;
};
