// The whole game in stepped time, as other tests rely on it.
#include "game/start/SteppedGame.h"
#include "game/analytics/AbTesting.h"
#include "game/services/gameserver/SharedTime.h"
#include "sharedlogic/engine/SharedLogicCore.h"
#include "sharedlogic/modules/BasesModule.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/modules/TutorialModule.h"
#include "tests/ExpectError.h"

#include <gtest/gtest.h>

TEST(SteppedGame, OneSeedGoesOneWay) {
    // The game ends with the lambda, so the runs follow one another and share nothing but the
    // seed. The second run with seed 1 shows that the equal hash is no matter of luck, and seed 2
    // that the seed has an effect.
    auto hashAfterWandering = [](int32_t seed) {
        SteppedGame game({.seed = seed, .as = PresetPlayer::veteran});
        game.Play("wander 40");
        return game.Get<SharedLogicCore>()->GetStateControlHash();
    };
    int32_t first = hashAfterWandering(1);
    EXPECT_EQ(hashAfterWandering(1), first);
    EXPECT_NE(hashAfterWandering(2), first);
}

TEST(SteppedGame, AVeteranAndSkippedTimeOutlastARestart) {
    SteppedGame game({.as = PresetPlayer::veteran});
    EXPECT_FALSE(ServerShared::AbTesting::IsInExperimentGroup(game.Get<SharedLogicCore>()->PlayerId()));
    DateTime before = game.Get<SharedTime>()->Now();
    // Skips 48 hours, hence the two days below.
    game.Play("skip 48");
    EXPECT_EQ((game.Get<SharedTime>()->Now() - before).Days(), 2);

    game.Restart();
    // Measured from the same moment as before: a restart that lost the skipped time would give 0
    // days here.
    EXPECT_EQ((game.Get<SharedTime>()->Now() - before).Days(), 2);
    EXPECT_EQ(game.Get<ExperienceModule>()->Level(), 20);
    EXPECT_EQ(game.Get<RuzivevedoModule>()->GetMaxBoatTier(), 4);
    EXPECT_EQ(game.Get<BasesModule>()->GetAvailableBasesList().Count(), 3); // with the headquarters
}

TEST(SteppedGame, WanderingEndsWithTheServersVerdictOnTheState) {
    SteppedGame game;
    // No steps, only the verdict at the end. That it passes here shows that the failure below
    // comes from the change in between.
    game.Play("wander 0");
    game.Get<TutorialModule>()->SetGiveFistMaterial(true); // behind the server's back
    ExpectError("HASH_CHECK_FAILED");
    EXPECT_THROW(game.Play("wander 0"), Error);
}
