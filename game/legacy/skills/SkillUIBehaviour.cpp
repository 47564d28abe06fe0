/*
 * Connects the skill tiles, the selected skill and the player's points. OnStarted gathers all
 * three from the scenes and hands this screen to each tile; OnSkillSelection then stores the
 * chosen tile, which the price check, the purchase and the panel's texts all read. A purchase
 * doesn't redraw anything itself: OnIncreseCompleted and OnIncreseFailed refresh the tile and the
 * panel.
 */
#include "game/legacy/skills/SkillUIBehaviour.h"

#include "engine/core/Scenes.h"
#include "game/legacy/skills/SkillSystem.h"
#include "game/legacy/skills/SkillSystemPointsCollector.h"
#include "game/services/texts/ILocalization.h"

COMPONENT(SkillScrollRectUI)
COMPONENT(SkillUIBehaviour, FIELD(ScrollRects), FIELD(IncreseButton), FIELD(SkillIcon), FIELD(SkillName),
          FIELD(SkillRank), FIELD(SkillDescription), HANDLER(IncreseSelectedSkill), HANDLER(OpenGetSkillPoints),
          HANDLER(UpdateSkillInfo))

void SkillUIBehaviour::OnStarted() {
    _skillCollector = engine::Scenes::Find<SkillSystemPointsCollector>();
    Ref<SkillSystem> skillSystem = engine::Scenes::Find<SkillSystem>();
    SkillItems = engine::Scenes::All<SkillItemUI>();
    if (SkillItems.empty()) throw NullError("No skill on scene!");
    for (const Ref<SkillItemUI>& item : SkillItems) item->InitializeSkill(skillSystem, this);
    UpdateSkillInfo();
}

void SkillUIBehaviour::OnSkillSelection(const Ref<SkillItemUI>& item) {
    _selectedSkill = item;
    // Clearing every tile first leaves exactly one marked, also when the same tile is selected
    // again.
    for (const Ref<SkillItemUI>& tile : SkillItems) tile->SkillVisualSelection(false);
    item->SkillVisualSelection(true);
    UpdateSkillInfo();
}

bool SkillUIBehaviour::CanIncreseSkill() const {
    if (!_selectedSkill) return false;
    const SkillBase& skill = *_selectedSkill->SkillReference();
    // Having exactly the price is enough: 3 points buy a skill that costs 3.
    return skill.CanIncreseNextLevel() && _skillCollector->SkillPoints() >= skill.Cost();
}

void SkillUIBehaviour::IncreseSelectedSkill() {
    if (!CanIncreseSkill()) return;
    SkillBase& skill = *_selectedSkill->SkillReference();
    // Paid before the skill is raised, so Cost() is still the figure that CanIncreseSkill
    // compared, whatever IncreseSkill does to it.
    _skillCollector->SellPonts(skill.Cost());
    skill.IncreseSkill();
}

void SkillUIBehaviour::UpdateSelectedSkillIntefrace() {
    if (_selectedSkill) _selectedSkill->UpdateItem();
    UpdateSkillInfo();
}

void SkillUIBehaviour::UpdateSkillInfo() {
    // Without a selection the texts are emptied, the icon is hidden and the button is disabled.
    Ref<SkillBase> skill = _selectedSkill ? _selectedSkill->SkillReference() : nullptr;
    SkillName->SetText(skill ? skill->Name() : "");
    SkillDescription->SetText(skill ? skill->GetLocalizedDescription() : "");
    SkillRank->SetText(skill ? Format("{} {}", _localization->Get("SkillRank"), skill->Level()) : "");
    SkillIcon->SetSprite(skill ? skill->Icon() : nullptr);
    SkillIcon->Owner().SetActive(!!skill);
    if (IncreseButton) IncreseButton->SetInteractable(CanIncreseSkill());
}
