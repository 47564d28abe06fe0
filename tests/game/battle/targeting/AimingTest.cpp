/*
 * Checks how a player's aim settles without a lock, how the line of a target's course is drawn,
 * and how a bot picks its target. The aiming system is built by hand from the parts of the
 * fixture's player and updated once a frame, while the bot's searcher is called directly after
 * some battle time.
 */
#include "engine/input/InputFeed.h"
#include "engine/render/LineRenderer.h"
#include "engine/templates/Templates.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/hud/ship/UIPlayerShipHud.h"
#include "game/battle/targeting/AimingHelper.h"
#include "game/battle/targeting/DefaultAimingSystem.h"
#include "game/battle/targeting/PlayerTargetableSearcher.h"
#include "game/battle/vessels/ShipBase.h"
#include "tests/game/battle/StillBattle.h"

#include <gtest/gtest.h>

TEST(Aiming, WithoutALockTheAimSteadiesAtRestAndIsLostInASwing) {
    StillBattle battle;
    const PlayerController& me = *battle.me;
    DefaultAimingSystem aiming;
    aiming.Setup(me.Ship(), me.GetHud(), me.PlayerTargetingController(), me.Movement(), me.TargetableSearcher(),
                 me.AimingHelper());
    // Each round feeds the mouse motion before the frame runs and updates the aim after it, so
    // that the update sees that frame's input. The timer carries over between calls: 45 still
    // frames fill it to 1, then ten frames of 60 counts empty it to 0.
    auto aimFor = [&](int frames, float counts) {
        for (int i = 0; i < frames; i++) {
            engine::InputFeed::MouseMotion({counts, 0});
            battle.game.App().Frames(1);
            aiming.Update();
        }
        return aiming.GetAimingTimer();
    };
    EXPECT_EQ(aimFor(45, 0), 1);
    EXPECT_EQ(aimFor(10, 60), 0);

    me.AimingHelper()->SetTarget(battle.enemy);
    me.AimingHelper()->Update();
    auto course = me.Owner().ChildNamed("_enemyMovementDirection")->Find<engine::LineRenderer>();
    EXPECT_TRUE(course->Enabled());
    EXPECT_EQ(course->points.at(0), battle.enemy->Place().Position());
}

TEST(Aiming, ABotPrefersTheEnemyThatItSees) {
    StillBattle battle;
    PlayerTargetableSearcher& searcher = *battle.enemy->TargetableSearcher();
    battle.Run(1);
    searcher.AiTargetControl();
    EXPECT_EQ(searcher.BotVisibleTarget, battle.me->Ship());
    EXPECT_EQ(battle.enemy->Ship()->Target, battle.me->Ship());

    searcher.BotVisibleTarget = nullptr; // or it would fire
    // The rock hides the player from the bot. It must then see no target, yet keep one in
    // BotTarget.
    engine::Templates::FromText(R"(<object name="Rock" layer="Foreground"><BoxCollider size="400,400,20"/>
        <BoxCollider centre="-100,0,0" size="20,4000,4000"/></object>)")
        ->Copy({.position = Vec3(5000, -120, 100)});
    battle.Run(1.5f);
    searcher.AiTargetControl();
    EXPECT_FALSE(searcher.BotVisibleTarget);
    EXPECT_TRUE(searcher.BotTarget);
}
