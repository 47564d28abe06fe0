/*
 * Fills in the texts and the icon of one upgrade line of the active boat. Choosing a line stores
 * it and redraws everything; after that UpdateChanceText can rewrite the chance alone as extra
 * blueprints are added or taken away.
 */
#include "game/ui/hangar/workshop/UiUpgradeInfoPanel.h"

#include "game/kit/widgets/ShowPart.h"

namespace Keldrath {

COMPONENT(UiUpgradeInfoPanel, FIELD(_upgradeInfo), FIELD(_upgradeInfoText), FIELD(_propertyInfoText),
          FIELD(_upgradeNameInfo), FIELD(_chanceText), FIELD(_upgradeInfoIcon), FIELD(_upgradeLevelInfo),
          FIELD(_upgradeLevelInfo2), FIELD(_bluprintsviewData), FIELD(_chanceCaption))

void UiUpgradeInfoPanel::SelectUpgrade(SubmarineBlueprintType type) {
    _selectedType = type;
    UpdateInfo();
}

void UiUpgradeInfoPanel::UpdateInfo() {
    Ref<SubmarineItem> boat = _ruzivevedoModule->GetActiveSubmarine();
    String level = Format("{}", _submarineUpgradesModule->GetSubmarineUpgradeLevel(_selectedType, boat));
    _upgradeLevelInfo->SetText(level);
    if (_upgradeLevelInfo2) _upgradeLevelInfo2->SetText(level);
    if (const UpgradeViewData* line = ViewDataOf(_bluprintsviewData, _selectedType)) {
        _upgradeInfoIcon->SetSprite(line->icon);
        _propertyInfoText->SetKey(line->keyProperty);
        _upgradeNameInfo->SetKey(line->keyName);
    }
    bool isAtTop = _submarineUpgradesModule->HasUpgradeMaxLevel(_selectedType, boat);
    _upgradeInfo->SetActive(!isAtTop);
    Show(_chanceCaption, !isAtTop);
    // At the top level there is no gain or chance to work out, so fixed texts are set and the
    // method ends before asking for the delta.
    if (isAtTop) {
        _chanceText->SetText(_localization->Get("СhanceUpgradeMax")); // the key begins with a Cyrillic letter
        return _upgradeInfoText->SetText("+0");
    }
    float gain =
        _submarineUpgradesModule->GetSubmarineUpgradeDelta(_selectedType, _ruzivevedoModule->ActiveSubmarineIndex());
    _upgradeInfoText->SetText(Format("+{}", ShownGain(_selectedType, gain, boat->ItemId)));
    // A full redraw shows the chance without extra blueprints, so a caller that counts them has to
    // start again from 0 or call UpdateChanceText afterwards.
    UpdateChanceText(0);
}

void UiUpgradeInfoPanel::UpdateChanceText(int extra) {
    Decimal chance = _submarineUpgradesModule->GetBlueprintChanceUpgrade(_selectedType, extra);
    _chanceText->SetText(Format("{}%", ShownChance(static_cast<float>(chance))));
}

} // namespace Keldrath
