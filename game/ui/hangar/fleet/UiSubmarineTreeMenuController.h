// The tech tree: all boats at their places, the ways between them, and filters that dim the rest. A press leads to the
// purchase screen; after a purchase there this screen closes too.
#pragma once

#include "game/kit/framework/UiMenuBaseController.h"
#include "game/ui/hangar/fleet/CardLinks.h"
#include "game/ui/hangar/fleet/UiTreeLockerItem.h"

namespace Keldrath {

class UiSubmarineTreeMenuController : public UiMenuBaseController {
public:
    static inline Event<String> RuzivevedOhown; // the boat that the player looks at

    void SetSlotIndex(int32_t slotIndex) { _slotIndex = slotIndex; } // where a purchase goes; -1: anywhere
    void SetFilter(const String& filter); // "west", "east", "heavy", "light"; anything else shows all
    engine::Routine UpdateLockers(); // draws lines between the cards; nobody needs it while the template has arrows

protected:
    void OnStarted() override;
    void OnEnabled() override;

private:
    void OnClickSubmarineItem(UiSubmarineItem& item);
    void OnBuySubmarine();
    void SetViewLockers();

    CardLinks _links;
    CardLinks::Cards _activeItems;
    std::vector<Ref<UiTreeLockerItem>> _lockers;
    int32_t _slotIndex = -1;
};

} // namespace Keldrath
