/*
 * Stands in for the game behind the list of daily rewards. It describes each day's card and passes
 * claims, resets and refreshes on to the shared logic's commands, so the progress lives in the
 * player's state and not here.
 */
#include "game/legacy/examples/daily/DailyRewardsExampleGame.h"

#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/DailyRewardModule.h"

#include <spdlog/spdlog.h>

COMPONENT(DailyRewardsExampleGame)

DailyRewardsExampleGame::DailyRewardsExampleGame() : _log(spdlog::default_logger()->clone("DailyRewardsExampleGame")) {}

static constexpr Colour MakeTransparent(Colour colour, float alpha) { return {colour.r, colour.g, colour.b, alpha}; }

// The low alpha makes these colours a background tint; the example's card raises it to 1 for its
// texts.
DailyRewardsVisualData DailyRewardsExampleGame::GetRewardVisualData(const DailyRewardsDef& row) {
    constexpr Colour softMoneyColor = MakeTransparent({1, 0.92156863f, 0.015686275f}, 0.1f),
                     hardMoneyColor = MakeTransparent({0, 0, 1}, 0.1f), itemColor = MakeTransparent({1, 1, 1}, 0.1f);
    // Refresh runs before LastClaimedDay is read, so both flags reflect the refreshed state. An id
    // that doesn't start with a number gives day 0.
    int32_t available = Refresh(), day = std::atoi(row.Id.CStr());
    auto described = [&](const String& description, Colour colour) -> DailyRewardsVisualData {
        return {.Day = day,
                .Description = description,
                .Color = colour,
                .IsClaimed = day <= _dailyRewards->LastClaimedDay(),
                .IsAvailable = day == available};
    };
    // The text follows from the day, not from the reward's row: day 4 shows 40 gold, day 5 shows
    // 10 crystal packs, and day 6 names its item.
    switch (day % 3) {
    case 1: return described(Format("{}x{}", day * 10, _localizationData->Get("Gold")), softMoneyColor);
    case 2: return described(Format("{}x{}", day * 2, _localizationData->Get("Crystal Packs")), hardMoneyColor);
    default: return described(_localizationData->Get("Item" + row.RewardId), itemColor);
    }
}

void DailyRewardsExampleGame::ShowAds(std::function<void(bool)> watched) {
    _log->debug("DailyRewardsExampleGame.ShowAds");
    // No ad is shown; the callback hears of success before ShowAds returns.
    watched(true);
}

bool DailyRewardsExampleGame::Claim(bool withBonus) {
    _log->debug("DailyRewardsExampleGame.Claim");
    // Just the truth of the command's answer is kept, so callers learn whether the claim worked
    // but not what it gave.
    bool isClaimed = !!SharedLogicCommand::DailyRewardModule::ClaimRewards(withBonus);
    _log->debug("CommandProcessor.Claim result {}", isClaimed ? "True" : "False");
    return isClaimed;
}

void DailyRewardsExampleGame::ResetRewards() {
    _log->debug("DailyRewardsExampleGame.ResetRewards");
    SharedLogicCommand::DailyRewardModule::ResetRewards();
}

// The result is the day that can be claimed now, which GetRewardVisualData compares with each
// row's day.
int32_t DailyRewardsExampleGame::Refresh() { return SharedLogicCommand::DailyRewardModule::Refresh(); }
