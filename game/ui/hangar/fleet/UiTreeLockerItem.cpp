/*
 * Finds its locker by tag at creation, then colours its images and the target card's own arrow by
 * the states of both cards.
 */
#include "game/ui/hangar/fleet/UiTreeLockerItem.h"

namespace Keldrath {

COMPONENT(UiTreeLockerItem, FIELD(_lockerId), FIELD(_lockersImage), FIELD(_hasColor), FIELD(_defoultColor),
          FIELD(_lockerColor))

void UiTreeLockerItem::OnCreated() {
    _def = _definitions->LockerDefs.Find([this](const Ref<LockerDef>& locker) { return locker->Tag == _lockerId; });
}

void UiTreeLockerItem::SetView(const UiSubmarineItem& from, const UiSubmarineItem& to) {
    using enum RuzivevedOtoreState;
    auto isOpen = [](RuzivevedOtoreState state) { return state == AlreadyHas || state == Unlocked; };
    // Two locked ends give _lockerColor, two owned or unlocked ends _hasColor, and a mix such as
    // AlreadyHas to Locked _defoultColor. Premium or Special at either end also gives
    // _defoultColor, as isOpen accepts neither.
    Colour colour = from.State() == Locked && to.State() == Locked ? _lockerColor
                    : isOpen(from.State()) && isOpen(to.State())   ? _hasColor
                                                                   : _defoultColor;
    for (const Ref<engine::Image>& image : _lockersImage)
        if (image) image->SetColour(colour);
    if (to.Arrow()) to.Arrow()->SetColour(colour);
}

} // namespace Keldrath
