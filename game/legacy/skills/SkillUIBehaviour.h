// The screen of the earlier game's skill tree, in the scene "SkillTree": tiles, and a panel that describes the selected
// skill and raises it. It finds its tiles, the skills and the points in the loaded scenes.
#pragma once

#include "base/Container.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Text.h"
#include "game/legacy/skills/SkillItemUI.h"

class ILocalization;
class SkillSystemPointsCollector;

// Marks a scroll area of the tree.
class SkillScrollRectUI : public engine::Component {};

class SkillUIBehaviour : public engine::Behaviour {
public:
    std::vector<Ref<SkillScrollRectUI>> ScrollRects;
    std::vector<Ref<SkillItemUI>> SkillItems;
    Ref<engine::Button> IncreseButton; // optional
    Ref<engine::Image> SkillIcon;
    Ref<engine::Text> SkillName, SkillRank, SkillDescription;

    const Ref<SkillItemUI>& SelectedSkill() const { return _selectedSkill; }
    void OnSkillSelection(const Ref<SkillItemUI>& item);
    bool CanIncreseSkill() const;
    void IncreseSelectedSkill();
    void OnIncreseCompleted() { UpdateSelectedSkillIntefrace(); }
    void OnIncreseFailed() { UpdateSelectedSkillIntefrace(); }
    void OpenGetSkillPoints() {} // no points are on offer

protected:
    void OnStarted() override;

private:
    void UpdateSelectedSkillIntefrace();
    void UpdateSkillInfo();

    Ref<SkillSystemPointsCollector> _skillCollector;
    Ref<SkillItemUI> _selectedSkill;
    Service<ILocalization> _localization;
};
