/*
 * Builds the settings key for a level's slot count and looks up a boat's name through its
 * definition.
 */
#include "game/ui/bases/host/BasesIncludedModules.h"

#include "game/ui/hangar/fleet/BoatLook.h"
#include "sharedlogic/modules/VeridirozOzovodedAvizuz.h"

int32_t Keldrath::BasesIncludedModules::SlotsAtLevel(int32_t level) const {
    // Level 3 reads "BaseLevel3Slots", with 0 as the fallback.
    return SettingsModule->GetValue(fmt::format("BaseLevel{}Slots", level), 0);
}

String Keldrath::BasesIncludedModules::BoatName(const SubmarineItem& boat) const {
    return BoatLook::Name(*RuzivevedoModule->GetSubmarineDef(boat.ItemId), *LocalizationData);
}
