/*
 * Turns upgrade figures into what the workshop shows: the names and icon of a line, its gain and
 * its chance. The functions keep no state.
 */
#include "game/ui/hangar/workshop/UpgradeViewData.h"

#include "base/Container.h"
#include "engine/core/Component.h"
#include "game/core/Utilities.h"
#include "game/ui/hangar/panels/UiBoatInfo.h"
#include "sharedlogic/tables/PseudoDefinitions.h"

#include <cmath>

namespace Keldrath {

DATA(UpgradeViewData, FIELD(type), FIELD(keyName), FIELD(keyProperty), FIELD(icon))

const UpgradeViewData* ViewDataOf(const List<UpgradeViewData>& lines, SubmarineBlueprintType type) {
    // The pointer leads into the caller's list, so it must not outlive that list or a change to
    // it.
    for (const UpgradeViewData& line : lines)
        if (line.type == type) return &line;
    return nullptr;
}

String ShownGain(SubmarineBlueprintType type, float gain, const String& boatId) {
    if (type == SubmarineBlueprintType::MainWeapon || type == SubmarineBlueprintType::SecondWeapon) {
        std::vector<String> weapons = Service<PseudoDefinitions>()->GetShipDef(boatId.View())->TurretWeaponIds();
        size_t place = type == SubmarineBlueprintType::MainWeapon ? 0 : 1;
        // A weapon's gain is a factor on its firepower: 0.1 on 200 gives 20. A boat without a
        // weapon in that place gets 0.
        gain *=
            static_cast<float>(place < weapons.size() ? Utilities::CalculateShipFirepowerForItem(weapons[place]) : 0);
    }
    return UiBoatInfoUpgrade::GainText(gain);
}

// 0.456 shows as 46, and 1 as 99, so a try never looks certain.
int ShownChance(float chance) { return std::clamp(static_cast<int>(std::nearbyint(chance * 100)), 0, 99); }

} // namespace Keldrath
