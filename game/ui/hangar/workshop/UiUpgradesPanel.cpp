/*
 * Redraws the upgrade lines of the active boat in one pass that sets the level, colour and frame
 * of each item. The selected type is not kept here, so the caller passes it again whenever money,
 * blueprints or the boat change.
 */
#include "game/ui/hangar/workshop/UiUpgradesPanel.h"

namespace Keldrath {

COMPONENT(UiUpgradeItem, FIELD(BlueprintType, "blueprintType"), FIELD(_levelText), FIELD(_lineImage),
          FIELD(_levelImage), FIELD(_frame))
COMPONENT(UiUpgradesPanel, FIELD(_items), FIELD(_availableColor), FIELD(_defaultColor), FIELD(_inactiveColorAlpha))

void UiUpgradeItem::Select(Colour colour) {
    _lineImage->SetColour(colour);
    _levelImage->SetColour(colour);
}

void UiUpgradesPanel::SelectItem(SubmarineBlueprintType type) {
    Ref<SubmarineItem> boat = _ruzivevedoModule->GetActiveSubmarine();
    for (const Ref<UiUpgradeItem>& item : _items) {
        SubmarineBlueprintType line = item->BlueprintType;
        Colour colour = _submarineUpgradesModule->CanUpgrade(line, boat) ? _availableColor : _defaultColor;
        item->SetLevel(_submarineUpgradesModule->GetSubmarineUpgradeLevel(line, boat));
        // Availability picks the colour and selection the alpha, so a line can show both at once.
        item->Select(colour.WithAlpha(line == type ? 1 : _inactiveColorAlpha));
        item->SetFramed(line == type);
    }
}

} // namespace Keldrath
