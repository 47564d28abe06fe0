// Collects what the local player earns in a battle, and the damage that it deals. The first battle's local participant
// makes it, so `instance` is empty before. It outlives the battle, for the result and the hangar, and is emptied when
// the next one loads.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "game/battle/rewards/RewardItem.h"
#include "sharedlogic/tables/TableEnums.h"

#include <optional>

class RewardsModule;

class RewardTracker : public engine::Behaviour {
public:
    using RewardSource = ::RewardSource;
    struct RewardDetails {
        String LocalizedName = "";
        Ref<engine::Sprite> Icon;
    };

    static inline Ref<RewardTracker> instance;
    bool HasSailed = false; // the last battle has begun

    // Both give none, and log an error, when there is no such reward. All rewards are earned at once.
    Ref<RewardItem> AddBattleReward(RewardSource source, bool earnNow);
    Ref<RewardItem> AddShipDestroyReward(RewardSource source, S::ShipDisplaySizeClass shipClass, bool earnNow);
    void AddTotalDamage(int32_t damage) { _lastTotalDamage += damage; }
    int32_t GetLastTotalDamage() const { return _lastTotalDamage; }

    bool AnyRewardsRecived() const { return !_earnedRewardList.IsEmpty(); }
    const List<Ref<RewardItem>>& GetTrackedRewards() const { return _earnedRewardList; }
    List<Ref<RewardItem>> GetTrackedRewardsOfType(RewardSource source) const;
    std::optional<RewardDetails> GetRewardDetails(const String& partOfSourceName) const;

    void StopTracking() { _lastTotalDamage = 0; }
    void ClearAllEarnedRewards();

protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    Ref<RewardItem> Earn(RewardSource source, const Ref<S::RewardDef>& def, std::string_view defName);

    List<Ref<RewardItem>> _rewardsList; // set in the template: how each source is shown
    Map<S::ShipDisplaySizeClass, Ref<S::RewardDef>> _rewardsForShips;
    Map<RewardSource, Ref<S::RewardDef>> _rewardsDefs;
    List<Ref<RewardItem>> _earnedRewardList;
    int32_t _lastTotalDamage = 0;
    Service<RewardsModule> _rewardsModule;
};
