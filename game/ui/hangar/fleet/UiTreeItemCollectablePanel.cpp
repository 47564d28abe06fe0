/*
 * Hands a price's currency and amount to Follow and writes the amount held and the goal as one
 * text around the separator.
 */
#include "game/ui/hangar/fleet/UiTreeItemCollectablePanel.h"

namespace Keldrath {

COMPONENT(UiTreeItemCollectablePanel, FIELD(_defId), FIELD(_filler), FIELD(_textField), FIELD(_separator))

void UiTreeItemCollectablePanel::SetDefId(const String& defId) {
    if (const Ref<SubmarineDef>* def = _defs->SubmarineDefDict.Find(defId)) SetDef(*def);
}

void UiTreeItemCollectablePanel::SetCollectDef(const PriceDef& price) {
    // A price below 1 is logged and dropped, so Follow gets a goal of at least 1.
    if (price.CurrencyAmount < 1) return Log::Error("Collectable price <= 0");
    Follow(price.CurrencyType, price.CurrencyAmount);
}
void UiTreeItemCollectablePanel::SetTexts(int held, int goal) {
    if (_textField) _textField->SetText(Format("{}{}{}", held, _separator, goal));
}

} // namespace Keldrath
