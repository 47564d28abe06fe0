/*
 * Keeps the count of skill points and writes it to the preferences whenever SetSkillPoints runs.
 */
#include "game/legacy/skills/SkillSystemPointsCollector.h"

#include "engine/platform/Preferences.h"

COMPONENT(SkillSystemPointsCollector, FIELD(SkillPointPerLevel), HANDLER(LevelReached))

void SkillSystemPointsCollector::SetSkillPoints(int64_t points) {
    // The 64-bit argument lets a sum past INT32_MAX be cut to it instead of wrapping; -3 becomes
    // 0.
    _skillPints = static_cast<int32_t>(std::clamp<int64_t>(points, 0, INT32_MAX));
    SaveSkillPoints();
}

void SkillSystemPointsCollector::LoadSkillPints() {
    // Without a saved entry the present count stays.
    if (engine::Preferences::Has(SKILL_POINTS_SAVE_STRING))
        SetSkillPoints(engine::Preferences::Int(SKILL_POINTS_SAVE_STRING));
}

void SkillSystemPointsCollector::SaveSkillPoints() const {
    engine::Preferences::SetInt(SKILL_POINTS_SAVE_STRING, _skillPints);
}
