/*
 * Turns rows of the daily reward table into what the list shows, and passes videos and claims on
 * to the services.
 */
#include "game/legacy/hangar/DailyRewardGameApi.h"

#include "game/legacy/toolkit/CommonUtilities.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

namespace Keldrath {

COMPONENT(DailyRewardGameApi)

DailyRewardsVisualData DailyRewardGameApi::GetRewardVisualData(const DailyRewardsDef& row) {
    constexpr int shownDays = 22; // then the numbers begin anew
    int day = std::atoi(row.Id.Std().c_str());
    // Day 21 stays 21, day 22 shows as 1 and day 23 as 2. The comparisons below use the real day,
    // so with 22 claimed, day 23 is still open although it shows a 2.
    DailyRewardsVisualData data{.Day = day < shownDays ? day : day % shownDays + 1,
                                .Description = _localization->Get(row.RewardId),
                                .IsClaimed = day <= _dailyRewards->LastClaimedDay(),
                                .IsAvailable = day == currentDay};
    ColorUnitls::HexToColor(row.Color, data.Color);
    return data;
}

void DailyRewardGameApi::ShowAds(std::function<void(bool)> watched) {
    constexpr const char* zone = "rewardedVideo";
    // The callback is moved into the advert's own, since the video ends after this call has
    // returned.
    if (_adsManager->IsReady(zone)) _adsManager->ShowAd([watched = std::move(watched)] { watched(true); }, zone);
}

bool DailyRewardGameApi::Claim(bool withBonus) {
    List<Ref<ChestsRewardDef>> claimed = SharedLogicCommand::DailyRewardsConcreteModule::ClaimAllRewards(withBonus);
    // Null means that nothing was claimed; LastClaimed then keeps the rewards of the claim before.
    if (claimed.IsNull()) return false;
    _lastClaimed = claimed;
    return true;
}
void DailyRewardGameApi::ResetRewards() { SharedLogicCommand::DailyRewardModule::ResetRewards(); }

} // namespace Keldrath
