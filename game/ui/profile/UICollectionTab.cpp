/*
 * Builds one cell for each medal definition whenever the tab is enabled, so locks opened meanwhile
 * show up. A won medal shows its picture and the received mark; a locked one asks LockerUtils for
 * its requirement and progress and draws both.
 */
#include "game/ui/profile/UICollectionTab.h"

#include "game/kit/widgets/ReusedChildren.h"
#include "game/kit/widgets/UIUtils.h"
#include "sharedlogic/modules/LockerModule.h"
#include "sharedlogic/tables/Definitions.h"

COMPONENT(UIElementCollectionMedal, FIELD(_imageIcon), FIELD(_imageIconDisabled), FIELD(_progressionBarImg),
          FIELD(_progressionGO), FIELD(_receivedGO), FIELD(_progressionBarGO), FIELD(_nameText),
          FIELD(_progressionText), FIELD(_requirementText))
COMPONENT(UICollectionTab, FIELD(_collectionMedalPrefab), FIELD(_contentTransform))

void UICollectionTab::SetupMedals() {
    const auto& medals = _definitions->AchievementDefs.Std();
    auto cells = ReusedChildren(*_contentTransform, *_collectionMedalPrefab, medals.size());
    for (size_t i = 0; i < medals.size(); i++) cells[i]->Find<UIElementCollectionMedal>()->Setup(*medals[i]);
}

// Cells are reused, so each part is switched both ways before the early return; a medal won since
// the last visit thus loses its progress block.
void UIElementCollectionMedal::Setup(const S::AchievementDef& def) {
    bool isLocked = _lockerModule->IsLocked(def.LockerTagId);
    _nameText->SetText(_localization->Get(def.Id));
    (isLocked ? _imageIconDisabled : _imageIcon)->SetSprite(_spritesDatabase->GetSprite(def.Sprite));
    _imageIcon->Owner().SetActive(!isLocked);
    _receivedGO->SetActive(!isLocked);
    _imageIconDisabled->Owner().SetActive(isLocked);
    _progressionGO->SetActive(isLocked);
    if (!isLocked) return;
    _requirementText->SetText(_lockerUtils->GetLockDescription(def.LockerTagId));
    DrawProgression(_lockerUtils->GetLockProgression(def.LockerTagId));
}

void UIElementCollectionMedal::DrawProgression(const LockerUtils::LockerProgressionData& progression) {
    engine::UiTransform& icon = engine::UiTransform::Of(*_imageIconDisabled);
    // Read once, before the first change: the next line overwrites this inset, and a later reading
    // would return the changed value.
    if (!_emptyBottomOffset) _emptyBottomOffset = UIUtils::GetBottom(icon);
    // Without progress there is no bar to leave room for, so the bottom inset becomes equal to the
    // top one and the icon sits evenly.
    UIUtils::Bottom(icon, progression.HasProgression ? *_emptyBottomOffset : UIUtils::GetTop(icon));
    _progressionText->Owner().SetActive(progression.HasProgression);
    _progressionBarGO->SetActive(progression.HasProgression);
    if (!progression.HasProgression) return;

    // What is still to do is grey.
    const String& text = progression.LocalizedText;
    // With "3/10" the slash is at 1, so "3" keeps its colour and "/10" turns grey. At zero
    // progress, or without a slash, the index is 0 and the whole text is grey.
    auto grey = static_cast<size_t>(progression.Percentage > 0 ? std::max(0, text.IndexOf("/")) : 0);
    _progressionText->SetText(Format("{}<color=#BCBCBC>{}</color>", text.Substring(0, grey), text.Substring(grey)));
    _progressionBarImg->SetFill(progression.Percentage);
}
