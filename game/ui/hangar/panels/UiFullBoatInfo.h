// A header and a list of figures that show one boat together, owned or not.
#pragma once

#include "game/ui/hangar/panels/UiBoatInfo.h"
#include "game/ui/hangar/panels/UiBoatMainBase.h"

namespace Keldrath {

class UiFullBoatInfo : public engine::Behaviour {
public:
    void ShowBoatInfo(const String& itemId);
    void ShowBoatStats(const Ref<SubmarineItem>& item);

private:
    Ref<UiBoatInfoBase> _boatInfoPanel;
    Ref<UiBoatMainBase> _boatMainPanel;
};

} // namespace Keldrath
