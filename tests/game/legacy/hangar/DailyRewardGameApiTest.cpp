// The list of daily rewards as the older hangar showed it.
#include "game/legacy/hangar/DailyRewardGameApi.h"
#include "tests/game/ui/hangar/HangarWorld.h"

#include <gtest/gtest.h>

namespace dailyRewardList {

using namespace Keldrath;

TEST(OlderHangar, DaysOfTheRewardListCountToTheEndOfItsPageAndBeginAnew) {
    HangarWorld world;
    Ref<DailyRewardGameApi> game = engine::Object::Create("Rewards")->Add<DailyRewardGameApi>();
    game->SetCurrentDay(1);
    for (auto [day, shown] : {std::pair(1, 1), {21, 21}, {22, 1}, {23, 2}, {44, 1}})
        EXPECT_EQ(game->GetRewardVisualData({.Id = Format("{}", day), .RewardId = "keys_1"}).Day, shown);

    auto first = [&] { return game->GetRewardVisualData({.Id = "1", .RewardId = "keys_1", .Color = "no colour"}); };
    EXPECT_TRUE(first().IsAvailable && !first().IsClaimed);
    EXPECT_EQ(first().Color, Colour());
    EXPECT_TRUE(game->Claim(false));
    EXPECT_TRUE(first().IsClaimed);
    EXPECT_EQ(game->LastClaimed().Count(), 1);
    EXPECT_FALSE(game->Claim(false)) << "one a day";
    game->ResetRewards();
    EXPECT_FALSE(first().IsClaimed);
}

} // namespace dailyRewardList
