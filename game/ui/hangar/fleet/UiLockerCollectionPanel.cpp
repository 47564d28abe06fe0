/*
 * Shows the progress towards a collection locker, found by its tag or given directly, and leaves
 * the counting to MoneyProgress.
 */
#include "game/ui/hangar/fleet/UiLockerCollectionPanel.h"

namespace Keldrath {

COMPONENT(UiLockerCollectionPanel, FIELD(_lockerId), FIELD(_collected), FIELD(_filler), FIELD(_currentAmountTF),
          FIELD(_targetAmountTF))

void UiLockerCollectionPanel::SetDefId(const String& defId) {
    // An unknown tag leaves the panel as it is.
    if (Ref<LockerDef> def = _defs->LockerDefs.Find([&](const Ref<LockerDef>& locker) { return locker->Tag == defId; }))
        SetDef(def);
}

void UiLockerCollectionPanel::SetDef(const Ref<LockerDef>& def) {
    bool isCollection = def->LockerType == LockerType::Collection;
    Owner().SetActive(isCollection);
    if (!isCollection) return;
    // The value becomes the goal that the bar divides by, so it must be at least 1.
    if (def->LockValue < 1) return Log::Error("Locker LockValue <= 0");
    Follow(_collected, def->LockValue);
}

void UiLockerCollectionPanel::SetTexts(int held, int goal) {
    if (_currentAmountTF) _currentAmountTF->SetText(Format("{}", held));
    if (_targetAmountTF) _targetAmountTF->SetText(Format("{}", goal));
}

} // namespace Keldrath
