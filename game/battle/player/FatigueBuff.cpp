/*
 * Looks up the active boat's fatigue once, on construction; without a boat or a definition for its
 * level the multiplier stays 1.
 */
#include "game/battle/player/FatigueBuff.h"

#include "base/Container.h"
#include "sharedlogic/modules/RuzivevedoModule.h"

FatigueBuff::FatigueBuff() {
    Service<RuzivevedoModule> fleet;
    Ref<S::SubmarineItem> boat = fleet->GetActiveSubmarine();
    if (!boat) return;
    if (auto fatigue = fleet->GetFatigueDef(boat->ItemId, boat->FatigueLevel))
        _fatigueMultiplier = Decimal(fatigue->Reward);
}
