/*
 * Builds the icon, title and description of a boat's special ability from the tables. The way
 * leads from the boat to its ship definition, from there to the module of its ultimate, and then
 * to the buff of that module, which is optional.
 */
#include "game/ui/hangar/fleet/BoatAbility.h"

#include "game/services/texts/ILocalization.h"
#include "sharedlogic/tables/Definitions.h"
#include "sharedlogic/tables/PseudoDefinitions.h"

#include <cmath>

namespace Keldrath {

BoatAbility BoatAbility::Of(const SubmarineDef& boat) {
    Container& services = ContainerHolder::Get();
    Ref<Definitions> tables = services.Resolve<Definitions>();
    Ref<ShipDef> ship = services.Resolve<PseudoDefinitions>()->GetShipDef(boat.Id.View());
    const Ref<ConsumableModuleDef>* found = ship ? tables->ConsumableModuleDefDict.Find(ship->UltId()) : nullptr;
    // A boat without a ship definition or a known ultimate yields empty strings.
    if (!found) return {};
    const ConsumableModuleDef& ability = **found;
    Ref<ConsumableModuleBuffDef> buff = tables->ConsumableModuleBuffDefs.Find(
        [&](const Ref<ConsumableModuleBuffDef>& one) { return one->ModuleId == ability.Id; });
    // Rounds to two decimals of a percent: 0.125 becomes 1250, then 12.5. This also drops the
    // noise of the float.
    double percent = buff ? std::nearbyint(std::abs(static_cast<double>(buff->Value)) * 10000) / 100 : 0;
    bool isNamedByBuff = ability.MechanicTag == "increase_status_chance" && buff;

    Ref<ILocalization> texts = services.Resolve<ILocalization>();
    return {.icon = "ult_" + (isNamedByBuff ? buff->Param : ability.MechanicTag),
            .title = texts->Format("special_ability_header", {texts->Get(ability.Id + "_name")}),
            .description = texts->Format(
                ability.Id + "_desc", {percent != 0 ? Format("{}", percent) : String(""), Format("{}", ability.Time)})};
}

} // namespace Keldrath
