#include "game/ui/hangar/panels/UiFullBoatInfo.h"

namespace Keldrath {

COMPONENT(UiFullBoatInfo, FIELD(_boatInfoPanel), FIELD(_boatMainPanel))

void UiFullBoatInfo::ShowBoatInfo(const String& itemId) {
    if (_boatInfoPanel) _boatInfoPanel->ShowDefaultInfoBoat(itemId);
    if (_boatMainPanel) _boatMainPanel->ShowMainDefaultBoat(itemId);
}
void UiFullBoatInfo::ShowBoatStats(const Ref<SubmarineItem>& item) {
    if (_boatInfoPanel) _boatInfoPanel->ShowStatsInfoBoat(item);
    if (_boatMainPanel) _boatMainPanel->ShowMainStatsBoat(item);
}

} // namespace Keldrath
