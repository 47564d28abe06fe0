#include "tests/sharedlogic/ShippedTables.h"
#include "tools/selfplay/SelfPlayer.h"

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
