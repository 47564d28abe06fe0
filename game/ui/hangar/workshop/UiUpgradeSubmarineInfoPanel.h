// The active boat's figures in the workshop, with what the selected line's next level adds to one of them.
#pragma once

#include "game/ui/hangar/panels/UiBoatInfo.h"
#include "game/ui/hangar/panels/UiBoatMainBase.h"
#include "sharedlogic/modules/SubmarineUpgradesModule.h"

namespace Keldrath {

class UiUpgradeSubmarineInfoPanel : public engine::Behaviour {
public:
    void SelectUpgrade(SubmarineBlueprintType type);
    void UpdateInfo();

private:
    Ref<UiBoatInfoUpgrade> _boatInfoPanel;
    Ref<UiBoatMainBase> _boatMainPanel;
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<SubmarineUpgradesModule> _submarineUpgradesModule;
    SubmarineBlueprintType _selectedType = SubmarineBlueprintType::Hull;
};

} // namespace Keldrath
