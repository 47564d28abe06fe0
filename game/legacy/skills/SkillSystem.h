// Loads the skills of the earlier game from their templates and keeps them, as its children, until the application
// ends. It tells the skill screen when one was raised.
#pragma once

#include "game/legacy/skills/SkillBase.h"

class SkillUIBehaviour;

class SkillSystem : public engine::Behaviour {
public:
    static constexpr const char* SKILL_PATH = "SkillList/";
    static inline Ref<SkillSystem> Instance; // the first one stays; a later one destroys its own object

    static Ref<SkillBase> Skill(const String& id); // none while it is locked
    Ref<SkillBase> GetSkill(const String& id) const { return _skills.GetOr(id, nullptr); }
    const Map<String, Ref<SkillBase>>& Skills() const { return _skills; }
    void LoadSkillList();

    void OnSkillIncresed(SkillBase& skill);
    void OnSkillIncreseFailed(SkillBase& skill);

protected:
    void OnCreated() override;

private:
    const Ref<SkillUIBehaviour>& Screen(); // that of the loaded scenes, or none

    Ref<SkillUIBehaviour> _chachedSkillUiBehaviour;
    Map<String, Ref<SkillBase>> _skills;
};
