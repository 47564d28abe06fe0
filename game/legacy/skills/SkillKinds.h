// The fifteen kinds of skill. Each has one value that grows evenly with its level, and that its name explains. Only
// their descriptions read the values: the game applies none of them.
#pragma once

#include "game/legacy/skills/SkillBase.h"

// Describes itself by its value at the present level and at the next.
class SkillWithValue : public SkillBase {
public:
    String GetLocalizedDescription() override;

protected:
    // Takes a share, so 0.02 prints as 2, with the percent sign outside the colour tag.
    static String Percent(float share);
    static String Amount(int32_t amount);
    // Takes a percentage as it is: 30 prints as 30 %, with the sign inside the colour tag.
    static String Chance(float percent);
    // Takes a share and rounds it up to a whole percentage, so 0.125 gives 13 %.
    static String RoundedUpChance(float share);

private:
    // Gives the value alone, without the skill's text. It is asked for the next level too, so it
    // must use the argument and not Level().
    virtual String ValueText(int32_t level) const = 0;
    String GetLocalizationBylevel(int32_t level) { return Description() + " " + ValueText(level); }
};

// ---- shares

class SkillWithPercent : public SkillWithValue {
public:
    float Procent = 0.02f;
    // Grows from 0 at level 0: with 0.02, level 3 gives 0.06, printed as 6 %.
    float GetProcentByLevel(int32_t level) const { return Procent * static_cast<float>(level); }

private:
    String ValueText(int32_t level) const override { return Percent(GetProcentByLevel(level)); }
};

class SkillAircraftCost : public SkillWithPercent {};
class SkillGainPlayerExpirience : public SkillWithPercent {};
class SkillGainTowerExpirience : public SkillWithPercent {};
class SkillGainTowerFirepower : public SkillWithPercent {};
class SkillGainTowerGold : public SkillWithPercent {};

class SkillFirepowerAfterDeath : public SkillWithPercent {
public:
    // Set in the constructor, as the default of the base is 0.02; level 3 then gives 15 %.
    SkillFirepowerAfterDeath() { Procent = 0.05f; }
};

class SkillTest : public SkillWithPercent {
public:
    SkillTest() { Procent = 0.05f; }
};

// ---- amounts

class SkillGoldGenerator : public SkillWithValue {
public:
    int32_t GoldGenerator = 2;
    // Level 3 with the default of 2 gives 6.
    int32_t GetGoldByLevel(int32_t level) const { return level * GoldGenerator; }

private:
    String ValueText(int32_t level) const override { return Amount(GetGoldByLevel(level)); }
};

class SkillGoldOnStartMissin : public SkillWithValue {
public:
    int32_t MoneyOnStart = 25;
    // With 25 for each level, level 4 gives 100.
    int32_t GetMoneyByLevel(int32_t level) const { return level * MoneyOnStart; }

private:
    String ValueText(int32_t level) const override { return Amount(GetMoneyByLevel(level)); }
};

class SkillOilMax : public SkillWithValue {
public:
    int32_t OilMax = 25;
    // The value is that of OilMax in spite of the method's name: level 5 with 25 gives 125.
    int32_t GetMoneyByLevel(int32_t level) const { return level * OilMax; }

private:
    String ValueText(int32_t level) const override { return Amount(GetMoneyByLevel(level)); }
};

class SkillOilOnStartMissin : public SkillWithValue {
public:
    int32_t MoneyOnStart = 25;
    int32_t GetMoneyByLevel(int32_t level) const { return level * MoneyOnStart; }

private:
    String ValueText(int32_t level) const override { return Amount(GetMoneyByLevel(level)); }
};

class SkillTowerExpirienceGenerator : public SkillWithValue {
public:
    int32_t ExpiriencesGenerator = 2;
    // The highest level, 5, gives 10 with the default.
    int32_t GetExpiriencesByLevel(int32_t level) const { return level * ExpiriencesGenerator; }

private:
    String ValueText(int32_t level) const override { return Amount(GetExpiriencesByLevel(level)); }
};

// ---- chances

class SkillLaserStun : public SkillWithValue {
public:
    float CriticalFactor = 0.1f;
    // Returns a share, not a percentage: level 2 gives 0.2, which RoundedUpChance prints as 20 %.
    float GetChance(float level) const { return CriticalFactor * level; }

private:
    String ValueText(int32_t level) const override { return RoundedUpChance(GetChance(static_cast<float>(level))); }
};

class SkillMissileReplace : public SkillWithValue {
public:
    float Factor = 0.1f;
    // Level 5 gives a share of 0.5, shown as 50 %.
    float GetChance(float level) const { return Factor * level; }

private:
    String ValueText(int32_t level) const override { return RoundedUpChance(GetChance(static_cast<float>(level))); }
};

class SkillRedCritical : public SkillWithValue {
public:
    float CriticalFactor = 10; // in percent already
    float GetChance(float level) const { return CriticalFactor * level; }

private:
    // A percentage goes to Chance; RoundedUpChance would multiply by 100 again and show 30 as 3000
    // %.
    String ValueText(int32_t level) const override { return Chance(GetChance(static_cast<float>(level))); }
};
