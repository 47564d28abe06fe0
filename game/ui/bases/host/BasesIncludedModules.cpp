#include "game/ui/bases/host/BasesIncludedModules.h"

#include "sharedlogic/modules/VeridirozOzovodedAvizuz.h"

int32_t Keldrath::BasesIncludedModules::SlotsAtLevel(int32_t level) const {
    return SettingsModule->GetValue(fmt::format("BaseLevel{}Slots", level), 0);
}
