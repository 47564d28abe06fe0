/*
 * Fills two panels from a locker and hides each when the locker is not of its kind. The first
 * prints the name and level asked for, while the second turns the locker's LockDefId into a price
 * and passes it to a storage panel.
 */
#include "game/ui/hangar/purchase/UiLockerType.h"

namespace Keldrath {

COMPONENT(UiLockerTypeSubmarine, FIELD(_requirementsText), FIELD(_requirementsLvlInfo))
COMPONENT(UiLockerTypeCollection, FIELD(_defId), FIELD(_uiStorage))

void UiLockerTypeSubmarine::SetDef(const Ref<LockerDef>& locker) {
    bool isMine = locker && locker->LockerType == LockerType::Submarine;
    Owner().SetActive(isMine);
    // isMine is tested first, so the module is not asked about a null locker.
    if (!isMine || !_lockerModule->IsLocked(locker)) return;
    _requirementsText->SetText(_localization->Get("Ships/" + locker->LockDefId));
    _requirementsLvlInfo->SetText(Format("{}", locker->LockValue));
}

void UiLockerTypeCollection::OnCreated() {
    String tag = _defId.Trim();
    // A locker given through SetDef before creation wins over the tag from the template.
    if (_def || tag == "") return;
    SetDef(_defs->LockerDefs.Find([&](const Ref<LockerDef>& locker) { return locker->Tag == tag; }));
}

void UiLockerTypeCollection::SetDef(const Ref<LockerDef>& locker) {
    // A null locker passes this test on purpose: it has to reach SetActive below and hide the
    // panel, even when _def is null already.
    if (locker && locker == _def) return;
    // Stays null for no locker, for another type and for an id without a price row. In all three
    // cases _def is cleared and the panel hides.
    const Ref<PriceDef>* price =
        locker && locker->LockerType == LockerType::Collection ? _defs->PriceDefDict.Find(locker->LockDefId) : nullptr;
    _def = price ? locker : Ref<LockerDef>();
    if (price) _uiStorage->SetData(*price, (*price)->CurrencyAmount);
    Owner().SetActive(!!price);
}

} // namespace Keldrath
