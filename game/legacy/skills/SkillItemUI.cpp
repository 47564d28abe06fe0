/*
 * Ties a tile to its skill: InitializeSkill looks it up by Id, UpdateItem shows its state, and
 * Select hands the tile to the screen. The tile does not watch its skill, so UpdateItem has to be
 * called again after a change.
 */
#include "game/legacy/skills/SkillItemUI.h"

#include "base/Log.h"
#include "engine/core/Scenes.h"
#include "game/legacy/skills/SkillSystem.h"
#include "game/legacy/skills/SkillUIBehaviour.h"

COMPONENT(SkillLevelUI, FIELD(Rects))
COMPONENT(SkillItemUI, FIELD(Id), FIELD(SkillIcon), FIELD(Selected), FIELD(SkillLevelConroller), HANDLER(Select))

void SkillLevelUI::SetLevel(int32_t level) {
    _level = level;
    int32_t index = 0;
    // With level 3 the pips at index 0 to 2 turn green and the rest black.
    for (const Ref<engine::Image>& pip : Rects)
        pip->SetColour(index++ < level ? Colour{0, 1, 0, 1} : Colour{0, 0, 0, 1});
}

void SkillItemUI::InitializeSkill(const Ref<SkillSystem>& skillSystem, const Ref<SkillUIBehaviour>& screen) {
    // A lookup that failed leaves the reference empty, so a later call tries again.
    if (_skillReference) return;
    _skillUiBehaviour = screen;
    if (Id.IsNullOrEmpty()) return Log::Error("No skill ID: {}", Owner().Name());
    if (!skillSystem) return Log::Error("No skill system founded");
    _skillReference = skillSystem->GetSkill(Id);
    if (!_skillReference) return Log::Error("No skill has the id {}", Id);
    SkillIcon->SetSprite(_skillReference->Icon());
    UpdateItem();
}

void SkillItemUI::UpdateItem() {
    if (!_skillReference) return;
    SkillIcon->SetColour(_skillReference->Unlocked() ? Colour{1, 1, 1, 1} : Colour{0.5f, 0.5f, 0.5f, 0.5f});
    if (SkillLevelConroller) SkillLevelConroller->SetLevel(_skillReference->Level());
}

void SkillItemUI::Select() {
    if (!_skillReference) throw NullError("Not initialized yet");
    // The screen may have been passed as none; then it is sought at selection.
    if (!_skillUiBehaviour) _skillUiBehaviour = engine::Scenes::Find<SkillUIBehaviour>();
    if (!_skillUiBehaviour) return Log::Error("No skill UI Behaviour");
    _skillUiBehaviour->OnSkillSelection(this);
}
