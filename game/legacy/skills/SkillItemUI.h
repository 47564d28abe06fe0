// A tile of the skill screen, and the row of pips in which it shows its skill's level.
#pragma once

#include "engine/ui/widgets/Image.h"

class SkillBase;
class SkillSystem;
class SkillUIBehaviour;

class SkillLevelUI : public engine::Behaviour {
public:
    std::vector<Ref<engine::Image>> Rects; // one for each level

    int32_t Level() const { return _level; }
    void SetLevel(int32_t level);

private:
    int32_t _level = 0;
};

class SkillItemUI : public engine::Behaviour {
public:
    String Id = "";
    Ref<engine::Image> SkillIcon, Selected;
    Ref<SkillLevelUI> SkillLevelConroller; // optional

    // Once. A tile whose skill is not found logs an error and stays without one.
    void InitializeSkill(const Ref<SkillSystem>& skillSystem, const Ref<SkillUIBehaviour>& screen);
    const Ref<SkillBase>& SkillReference() const { return _skillReference; }
    const Ref<SkillBase>& GetSkillReference() const { return _skillReference; }
    void UpdateItem();
    void Select();
    void SkillVisualSelection(bool state) { Selected->Owner().SetActive(state); }

private:
    Ref<SkillUIBehaviour> _skillUiBehaviour;
    Ref<SkillBase> _skillReference;
};
