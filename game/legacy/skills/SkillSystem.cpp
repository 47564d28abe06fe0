/*
 * Fills the map of skills once, when the first system is created, and answers lookups from it. A
 * raised skill calls back here, and the call goes on to the skill screen if one is found. The
 * screen is looked up when needed and forgotten at each scene load, because the system outlives
 * the scenes and the screen need not.
 */
#include "game/legacy/skills/SkillSystem.h"

#include "base/Log.h"
#include "engine/core/Scenes.h"
#include "engine/templates/Templates.h"
#include "game/legacy/skills/SkillUIBehaviour.h"

COMPONENT(SkillSystem)

void SkillSystem::OnCreated() {
    // A duplicate leaves before it subscribes or loads, so Instance and its skills stay untouched.
    if (Instance) return Owner().Destroy();
    engine::Scenes::OnLoaded.Subscribe(this,
                                       [this](const String&, engine::LoadMode) { _chachedSkillUiBehaviour = nullptr; });
    Instance = this;
    Owner().KeepAcrossScenes();
    LoadSkillList();
}

void SkillSystem::LoadSkillList() {
    if (_skills.Count() > 0) return Log::Info("Skills already used");
    std::vector<Ref<engine::Object>> templates = engine::Templates::Folder(SKILL_PATH);
    if (templates.empty()) return Log::Info("No skills in parh");
    for (const Ref<engine::Object>& stored : templates) {
        Ref<SkillBase> skill = stored->Copy({.parent = &Owner()})->Find<SkillBase>();
        if (!skill) throw Error(fmt::format("The skill template {} has no skill", stored->Name()));
        // The saved state is read before the skill can be found through the map.
        skill->Initialize(this);
        if (!_skills.Add(skill->GetID(), skill)) throw Error(fmt::format("Two skills have the id {}", skill->GetID()));
    }
    for (const auto& entry : _skills) Log::Info("Loaded skill: {}", entry.key);
}

Ref<SkillBase> SkillSystem::Skill(const String& id) {
    // None stands for three cases: no system yet, an unknown id, or a locked skill.
    Ref<SkillBase> skill = Instance ? Instance->GetSkill(id) : nullptr;
    return skill && skill->Unlocked() ? skill : nullptr;
}

const Ref<SkillUIBehaviour>& SkillSystem::Screen() {
    if (!_chachedSkillUiBehaviour) _chachedSkillUiBehaviour = engine::Scenes::Find<SkillUIBehaviour>();
    return _chachedSkillUiBehaviour;
}

void SkillSystem::OnSkillIncresed(SkillBase&) {
    if (const Ref<SkillUIBehaviour>& screen = Screen()) screen->OnIncreseCompleted();
}

void SkillSystem::OnSkillIncreseFailed(SkillBase&) {
    if (const Ref<SkillUIBehaviour>& screen = Screen()) screen->OnIncreseFailed();
}
