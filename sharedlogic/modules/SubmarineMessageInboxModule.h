// The inbox of this game: turns the reward ids of letters into grants.
#pragma once

#include "sharedlogic/layouts/RewardRecords.h"
#include "sharedlogic/modules/MessageInboxModule.h"
#include "sharedlogic/tables/EconomyDefs.h"
#include "sharedlogic/tables/FleetDefs.h"

class SubmarineChestModule;

class SubmarineMessageInboxModule : public MessageInboxModule {
public:
    ScheduledAction<String, Ref<ChestsRewardDef>> OnChestReward; // id of the reward, and what was granted, if anything

    Ref<ChestsRewardDef> TryCreateReward(const String& itemId, int32_t amount) const; // none for an unknown id

protected:
    bool ClaimCustomRewardImpl(const String& id, int32_t amount) override;
    bool ClaimChestRewardImpl(const String& chestRewardId) override;

private:
    Service<SubmarineChestModule> _chestsModule;
    Service<Map<String, Ref<PremiumPackDef>>> _premiumPackDefs;
    Service<Map<String, Ref<SubmarineDef>>> _submarineDefs;
    Service<Map<String, Ref<ConsumableModuleDef>>> _moduleDefs;
    Service<List<Ref<LockerDef>>> _lockerDefs;
};
