/*
 * Turns the events of a battle into earned reward items. OnStarted looks up the definitions by
 * ship size and by source; the two add methods pick one, and Earn joins it to the template's item
 * of the same source and appends the result to the list that the getters read. Loading a battle
 * scene empties that list.
 */
#include "game/battle/rewards/RewardTracker.h"

#include "engine/core/Scenes.h"
#include "game/core/Utilities.h"
#include "sharedlogic/modules/RewardsModule.h"

COMPONENT(RewardTracker, FIELD(_rewardsList))

void RewardTracker::OnCreated() {
    // The first tracker stays. A later one destroys its owner before it subscribes or takes over
    // `instance`.
    if (instance) return Owner().Destroy();
    instance = this;
    engine::Scenes::OnLoaded.Subscribe(this, [this](const String&, engine::LoadMode) {
        if (Utilities::IsBattleScene) ClearAllEarnedRewards();
    });
}

void RewardTracker::OnStarted() {
    using enum S::ShipDisplaySizeClass;
    // The key is built from the enumerator's text, as in "DestroyFrigate", so renaming a size
    // class would break the lookup.
    for (auto size : {Frigate, Destroyer, Interdictor, Cruiser, Battleship, Dreadnought})
        _rewardsForShips.Set(size, _rewardsModule->GetRewardDef("Destroy" + String(EnumText(size))));
    _rewardsDefs = {{RewardSource::FirstBlood, _rewardsModule->GetRewardDef("FirstBlood")},
                    {RewardSource::MVP, _rewardsModule->GetRewardDef("MostValuablePlayer")},
                    {RewardSource::TDMWin, _rewardsModule->GetRewardDef("TDMWin")},
                    {RewardSource::MatchComplete, _rewardsModule->GetRewardDef("MatchComplete")}};
}

Ref<RewardItem> RewardTracker::AddBattleReward(RewardSource source, bool) {
    // Only the four sources filled in by OnStarted have a definition here; another, such as Kill,
    // ends in Earn's error and null.
    return Earn(source, _rewardsDefs.GetOr(source, nullptr), EnumText(source));
}

Ref<RewardItem> RewardTracker::AddShipDestroyReward(RewardSource source, S::ShipDisplaySizeClass shipClass, bool) {
    return Earn(source, _rewardsForShips.GetOr(shipClass, nullptr), EnumText(shipClass));
}

Ref<RewardItem> RewardTracker::Earn(RewardSource source, const Ref<S::RewardDef>& def, std::string_view defName) {
    Ref<RewardItem> origin = _rewardsList.Find([&](const auto& item) { return item->GetSource() == source; });
    if (!origin) Log::Error("Can't find reward source: {}", EnumText(source));
    if (!def) Log::Error("No revenue def for {}", defName);
    if (!origin || !def) return nullptr;
    // A new item is made from the template's, which stays unchanged and can serve the next reward
    // of that source.
    _earnedRewardList.Add(New<RewardItem>(origin, def));
    return _earnedRewardList.Last();
}

List<Ref<RewardItem>> RewardTracker::GetTrackedRewardsOfType(RewardSource source) const {
    // RemoveAll works on a copy, since on the member itself it would throw away the other earned
    // rewards.
    List<Ref<RewardItem>> found = _earnedRewardList.Copy();
    found.RemoveAll([&](const auto& item) { return item->GetSource() != source; });
    return found;
}

std::optional<RewardTracker::RewardDetails> RewardTracker::GetRewardDetails(const String& partOfSourceName) const {
    for (const Ref<RewardItem>& origin : _rewardsList)
        if (String(EnumText(origin->GetSource())).Contains(partOfSourceName))
            return RewardDetails{origin->GetDisplayName(), origin->GetIcon()};
    return std::nullopt;
}

void RewardTracker::ClearAllEarnedRewards() {
    _earnedRewardList.Clear();
    HasSailed = false;
    _lastTotalDamage = 0;
}
