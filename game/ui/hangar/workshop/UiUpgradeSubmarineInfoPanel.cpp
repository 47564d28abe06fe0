/*
 * Redraws both boat panels with the active boat's current figures, then passes the gain of the
 * chosen line's next level, with the figure it raises, to the stats panel. Choosing a line stores
 * it, so a later UpdateInfo keeps to that line.
 */
#include "game/ui/hangar/workshop/UiUpgradeSubmarineInfoPanel.h"

namespace Keldrath {

COMPONENT(UiUpgradeSubmarineInfoPanel, FIELD(_boatInfoPanel), FIELD(_boatMainPanel))

void UiUpgradeSubmarineInfoPanel::SelectUpgrade(SubmarineBlueprintType type) {
    _selectedType = type;
    UpdateInfo();
}

void UiUpgradeSubmarineInfoPanel::UpdateInfo() {
    Ref<SubmarineItem> boat = _ruzivevedoModule->GetActiveSubmarine();
    RuzivevedOtats stats = _ruzivevedoModule->GetStats(boat);
    _boatMainPanel->ShowMainStatsBoat(boat);
    _boatInfoPanel->ShowStatsInfoBoat(boat);
    float gain =
        _submarineUpgradesModule->GetSubmarineUpgradeDelta(_selectedType, _ruzivevedoModule->ActiveSubmarineIndex());
    switch (_selectedType) {
    case SubmarineBlueprintType::Hull: return _boatInfoPanel->SetHealthTextDelta(stats.Health, gain);
    case SubmarineBlueprintType::Engine: return _boatInfoPanel->SetSpeedTextDelta(stats.Speed, gain);
    case SubmarineBlueprintType::MainWeapon: return _boatInfoPanel->SetMainWeaponTextDelta(stats.MainWeapon, gain);
    // Takes SecondWeapon and whatever else is not named above, None included.
    default: return _boatInfoPanel->SetSecondWeaponTextDelta(stats.SecondWeapon, gain);
    }
}

} // namespace Keldrath
