#include "tools/selfplay/SelfPlayer.h"
#include "tools/tablecheck/ShippedTables.h"

#include <gtest/gtest.h>

// No command throws, no currency falls below zero, and a replay agrees after every batch: the player sees to all three.
TEST(SelfPlay, WeeksOfPlayReplayToTheSameState) {
    for (uint32_t seed : {1u, 2u}) {
        SelfPlayer player(ShippedDefinitions(), seed);
        player.Play(6000);
        ASSERT_GE(player.Report().size(), 10u);
        const SelfPlayer::Progress &first = player.Report()[0], &tenth = player.Report()[9];
        EXPECT_GE(first.level, 3); // progress is neither stuck nor over
        EXPECT_GE(tenth.highestTier, 2);
        EXPECT_LE(tenth.level, 20);
    }
}

// With premium at times, weeks away, rewards left for later and a wrong clock. The player says what is not paid once.
TEST(SelfPlay, MonthsOfComingAndGoingLeaveNothingUnpaid) {
    for (uint32_t seed : {1u, 2u, 3u}) SelfPlayer(ShippedDefinitions(), seed).Live(200);
}

// Rerolls keep a base going, for small and large fleets that carry no modules.
TEST(SelfPlay, ABaseNeverRunsDryForLong) {
    const List<String> six = {"east_t6_2", "east_t6_2", "west_t6_1", "west_t6_1", "east_t5_1", "west_t5_1"};
    for (auto& [boats, upgrades] : std::initializer_list<std::pair<List<String>, int>>{
             {{"east_t1_1"}, 0}, {{"east_t1_1"}, 10}, {{"east_t4_1"}, 8}, {six, 0}, {six, 40}})
        for (uint32_t seed : {1u, 2u, 3u})
            EXPECT_GE(SelfPlayer(ShippedDefinitions(), seed).SailFromBase(boats, upgrades, 60).missionsADay, 1)
                << boats.Count() << " boats, seed " << seed;
}
