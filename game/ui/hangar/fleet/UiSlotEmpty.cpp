/*
 * Shows the lock with its level for a positive level and hides it otherwise.
 */
#include "game/ui/hangar/fleet/UiSlotEmpty.h"

namespace Keldrath {

COMPONENT(UiSlotEmpty, FIELD(_lvlLockText), FIELD(_lvlLock))

void UiSlotEmpty::SetView(int32_t lvlLock) {
    _lvlLock->SetActive(lvlLock > 0);
    if (lvlLock > 0) _lvlLockText->SetText(Format("{}", lvlLock));
}

} // namespace Keldrath
