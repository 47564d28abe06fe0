/*
 * Builds a skill's description from its text and its value, and formats the values with colour
 * tags. The kinds supply only ValueText, and GetLocalizationBylevel joins it to the text. Each
 * value passes through a formatter chosen by whether it is a share, an amount or a percentage.
 */
#include "game/legacy/skills/SkillKinds.h"

String SkillWithValue::GetLocalizedDescription() {
    String next = GetLocalizationBylevel(GetNextLevel(0));
    // One text is enough here: a skill locked at level 0 shows level 1, and at level 5
    // GetNextLevel is clamped to 5, so next is the present value.
    if (!Unlocked() || Level() == HighestLevel) return next;
    return GetLocalizationBylevel(Level()) + GetNewLine(2) + GetLocalizedNewLevel() + GetNewLine(2) + next;
}

// Single precision must not show: 5 × 0.02 is 9.999999 %, and 3 × 0.1 would be rounded up to 31 %.
String SkillWithValue::RoundedUpChance(float share) { return Chance(std::ceil(share * 100 * (1 - 1e-6f))); }
// The six digits of {:g} hide the single-precision error, so 9.999999 prints as 10.
String SkillWithValue::Percent(float share) { return Format("<color=yellow>{:g}</color>%", share * 100); }
String SkillWithValue::Amount(int32_t amount) { return Format("<color=yellow>{}</color>", amount); }
String SkillWithValue::Chance(float percent) { return Format("<color=yellow>{:g}%</color>", percent); }

COMPONENT(SkillWithValue, BASE(SkillBase))
COMPONENT(SkillWithPercent, BASE(SkillWithValue), FIELD(Procent))
COMPONENT(SkillAircraftCost, BASE(SkillWithPercent))
COMPONENT(SkillGainPlayerExpirience, BASE(SkillWithPercent))
COMPONENT(SkillGainTowerExpirience, BASE(SkillWithPercent))
COMPONENT(SkillGainTowerFirepower, BASE(SkillWithPercent))
COMPONENT(SkillGainTowerGold, BASE(SkillWithPercent))
COMPONENT(SkillFirepowerAfterDeath, BASE(SkillWithPercent))
COMPONENT(SkillTest, BASE(SkillWithPercent))
COMPONENT(SkillGoldGenerator, BASE(SkillWithValue), FIELD(GoldGenerator))
COMPONENT(SkillGoldOnStartMissin, BASE(SkillWithValue), FIELD(MoneyOnStart))
COMPONENT(SkillOilMax, BASE(SkillWithValue), FIELD(OilMax))
COMPONENT(SkillOilOnStartMissin, BASE(SkillWithValue), FIELD(MoneyOnStart))
COMPONENT(SkillTowerExpirienceGenerator, BASE(SkillWithValue), FIELD(ExpiriencesGenerator))
COMPONENT(SkillLaserStun, BASE(SkillWithValue), FIELD(CriticalFactor))
COMPONENT(SkillMissileReplace, BASE(SkillWithValue), FIELD(Factor))
COMPONENT(SkillRedCritical, BASE(SkillWithValue), FIELD(CriticalFactor))
