// Offers a boat a choice of perks at certain levels, and turns those chosen into bonuses of its stats.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/FleetRecords.h"
#include "sharedlogic/tables/FleetDefs.h"

class RandomModule;
class RuzivevedoModule;

class PerksModule : public SharedLogicModule<PerksModuleState> {
public:
    ScheduledAction<int32_t, List<String>> OnChoosePerks; // serial id, what was just offered
    ScheduledAction<List<String>, String> OnPerkChoosen;  // what was on offer, the choice

    List<String> PerksToChoose(int32_t serialId) const;
    RuzivevedOtats GetPerksBuffs(const Ref<SubmarineItem>& item, float coeff) const;

    void Renumber(int32_t before, int32_t after); // the boat has a new serial id; what it may choose stays

    void LevelUp(Ref<SubmarineItem> item, int32_t level);
    void ChoosePerk(int32_t serialId, String perk);

private:
    Ref<PerksBySerial> Offer(int32_t serialId) const;

    Service<List<Ref<PerkTriggerDef>>> _perkTriggerDefs;
    Service<List<Ref<PerkDefShort>>> _perkDefShorts;
    Service<Map<String, Ref<PerkDef>>> _perkDefDict;
    Service<RandomModule> _randomModule;
    Service<RuzivevedoModule> _ruzivevedoModule;
};
