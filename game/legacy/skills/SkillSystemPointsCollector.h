// The skill points that the player has not spent. Every change goes to the device's preferences.
#pragma once

#include "engine/core/Behaviour.h"

class SkillSystemPointsCollector : public engine::Behaviour {
public:
    static constexpr const char* SKILL_POINTS_SAVE_STRING = "SkillPoints";
    int32_t SkillPointPerLevel = 3;

    int32_t SkillPoints() const { return _skillPints; }
    void SetSkillPoints(int64_t points); // never below 0
    void LevelReached() { SetSkillPoints(int64_t{_skillPints} + SkillPointPerLevel); }
    void SellPonts(int32_t points) { SetSkillPoints(int64_t{_skillPints} - points); }

protected:
    void OnCreated() override { LoadSkillPints(); }

private:
    void LoadSkillPints();
    void SaveSkillPoints() const;

    int32_t _skillPints = 0;
};
