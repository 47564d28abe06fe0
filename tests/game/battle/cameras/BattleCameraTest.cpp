#include "engine/input/InputFeed.h"
#include "engine/maths/Maths.h"
#include "engine/physics/Body.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/templates/Templates.h"
#include "game/battle/cameras/CameraControl.h"
#include "game/battle/cameras/CameraTargetingControl.h"
#include "game/battle/cameras/PlayerCamera.h"
#include "game/battle/controls/ControlsUtilities.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/hud/ship/TorpedoCamRawImageHolder.h"
#include "game/battle/hud/ship/UIPlayerShipHud.h"
#include "game/battle/targeting/GuidedWeaponAimingSystem.h"
#include "game/battle/targeting/PlayerTargetableSearcher.h"
#include "game/battle/vessels/ShipBase.h"
#include "tests/game/battle/StillBattle.h"

#include <gtest/gtest.h>

class BattleCamera : public testing::Test, public StillBattle {
protected:
    using StillBattle::Run;
    void SetUp() override {
        Orbit().Reset(0);
        Run(1);
    }
    static CameraTargetingControl& Orbit() { return *CameraTargetingControl::Instance; }
    static engine::Camera& Eye() { return *CameraControl::Instance->Camera; }
    static float Arm() { return Distance(Eye().Place().Position(), Orbit().Place().Position()); }
    static float Yaw() { return engine::DeltaAngle(0, Eye().Place().Euler().y); }
    void AimAt(const PlayerController& target) {
        Vec2 angles = Orbit().CalculateLookRotation(target.Place().Position());
        Vec3 now = Eye().Place().Euler();
        Mouse(engine::DeltaAngle(now.y, angles.x), engine::DeltaAngle(angles.y, now.x));
    }
    void Mouse(float right, float up) {
        engine::InputFeed::MouseMotion(Vec2(right, up) / 0.08f);
        game.App().Frames(1);
    }
};

TEST_F(BattleCamera, TheMouseLooksUnlessThePointerIsWanted) {
    Mouse(30, -200);
    EXPECT_NEAR(Yaw(), 30, 0.01f);
    EXPECT_NEAR(Eye().Place().Euler().x, 80, 0.01f);
    game.Play("down LeftShift\nadvance 0.1");
    EXPECT_FALSE(engine::Input::IsPointerCaptured());
    Mouse(30, 0);
    game.Play("up LeftShift\nadvance 0.1");
    Orbit().CameraLocked = true;
    Mouse(30, 0);
    EXPECT_NEAR(Yaw(), 30, 0.01f);

    Orbit().CameraLocked = false;
    game.Play("drag at 1200,600 by 250,0");
    EXPECT_NEAR(Yaw(), 60, 0.1f);
    Orbit().SetLookTime(2);
    Orbit().LookAt(&enemy->Place());
    Mouse(90, 0);
    Run(2.1f);
    EXPECT_NEAR(Yaw(), 0, 0.1f);
}

TEST_F(BattleCamera, TheArmStaysOutOfRockAndUnderWaterWithoutTrembling) {
    float open = Arm();
    for (float gap : {30.f, open - 4}) {
        Ref<engine::Object> rock =
            engine::Templates::FromText(
                R"(<object name="Rock" layer="Foreground"><BoxCollider size="200,200,20"/></object>)")
                ->Copy({.position = me->Place().Position() - Vec3(0, 0, gap + 12)});
        for (int frame = 0; frame < 10; frame++) {
            game.App().Frames(1);
            ASSERT_NEAR(Arm(), gap, 0.1f) << frame;
        }
        rock->Destroy();
        Run(0.5f);
        EXPECT_NEAR(Arm(), open, 0.1f);
    }
    me->Movement()->SetThrusterValue(1);
    enemy->Rigidbody()->Teleport({6000, -120, 0});
    Run(8);
    EXPECT_NEAR(Arm() / open, 1.22f, 0.03f);

    me->Rigidbody()->Teleport({5000, -25, 0});
    for (int step = 0; step < 8; step++) {
        Mouse(0, -10);
        EXPECT_LT(Eye().Place().Position().y, -1.9f);
    }
}

TEST_F(BattleCamera, ALockTakesItsTimeAndTheViewThenStaysOnTheTarget) {
    Face(300);
    Mouse(40, 0);
    Run(1);
    AimAt(*enemy);
    Run(1.1f);
    EXPECT_TRUE(me->GetHud()->LockingTarget);
    Run(0.4f);
    ASSERT_TRUE(me->GetHud()->TargetLocked);
    EXPECT_EQ(me->Ship()->Target, enemy->Ship());

    for (int i = 0; i < 5; i++) { // the assistance never takes a small motion back
        Mouse(0.08f, 0);
        game.App().Frames(2);
    }
    EXPECT_NEAR(Yaw(), 0.4f, 0.05f);

    game.Play("key MouseRight\nadvance 1.5");
    EXPECT_NEAR(Eye().fieldOfView, 35, 0.5f);
    enemy->Rigidbody()->Teleport(enemy->Place().Position(), Quat::Euler(0, 90, 0));
    enemy->Movement()->SetThrusterValue(1);
    Run(6);
    EXPECT_GT(Yaw(), 15);
    EXPECT_TRUE(me->GetHud()->TargetLocked);

    ControlsUtilities::SetAutoAim(false);
    Run(6);
    EXPECT_EQ(me->GetAimingSystem()->GetAimingTimer(), 0);
    EXPECT_FALSE(me->TargetableSearcher()->HasTarget());
}

TEST_F(BattleCamera, AnArrowPointsAtAnAttackerWhileItIsOutOfThePicture) {
    Face(-300);
    Hit(enemy, me, 0.05f);
    Run(1);
    EXPECT_NEAR(CameraControl::Instance->GetArrowAlpha(0), 0.85f, 0.01f);
    EXPECT_EQ(CameraControl::Instance->GetArrowAlpha(1), 0);
    Mouse(180, 0);
    Run(1.5f);
    EXPECT_LT(CameraControl::Instance->GetArrowAlpha(0), 0.01f);
}

TEST_F(BattleCamera, TheDeadWatchTheirMatesInTurnAndThenTheirOwnBoatAgain) {
    auto follows = [&](const Ref<PlayerController>& player) {
        Run(0.1f);
        return Distance(Orbit().Place().Position(), player->Place().Position()) < 60;
    };
    Hit(enemy, me, 1);
    ASSERT_TRUE(game.Until([&] { return game.App().Visible("UIObserver"); }, 10));
    Run(0.1f);
    EXPECT_FALSE(engine::Input::IsPointerCaptured());
    for (int mate : {0, 1, 2, 0}) {
        me->SpectateNextShip();
        EXPECT_TRUE(follows(mates[mate])) << mate;
    }
    float before = Yaw();
    game.Play("drag at 1200,600 by 250,0");
    EXPECT_NEAR(engine::DeltaAngle(before, Yaw()), 30, 0.1f);
    me->SpectatePreviousShip();
    EXPECT_EQ(me->Find<PlayerCamera>()->CurrentlySpectatedPlayer(), mates[2]);

    me->OpenObserver(20);
    Hit(enemy, mates[2], 1);
    ASSERT_TRUE(game.Until([&] { return !mates[2]->IsDead(); }, 15));
    EXPECT_TRUE(follows(mates[2])) << "into its next life";
    game.Play("tap UIObserver/Watch\nadvance 0.1");
    EXPECT_EQ(game.App().Print("Who/Name").Trim(), mates[2]->GetNickName());

    me->OpenObserver(20);
    game.Play("tap UIObserver/Watch\nadvance 0.1\ntap Return/Choose\nadvance 0.1");
    Vec3 choice = Orbit().Place().Position();
    Hit(enemy, mates[2], 1);
    ASSERT_TRUE(game.Until([&] { return !mates[2]->IsDead(); }, 15));
    Run(0.1f);
    EXPECT_LT(Distance(Orbit().Place().Position(), choice), 1) << "where to return, not the mate's next life";

    ASSERT_TRUE(game.Until([&] { return me->IsSpawned() && !me->IsDead(); }, 30));
    Hit(enemy, mates[2], 1);
    Face();
    EXPECT_TRUE(follows(me));
}

TEST_F(BattleCamera, OwnTorpedoesCarryCamerasWhileTheyRun) {
    engine::Quality::Level = 2;
    Face(400);
    for (const Ref<PlayerController>& shooter : {enemy, me}) {
        shooter->OnUseTurret(Tubes, (shooter == me ? enemy : me)->Place().Position(), 1, false);
        Run(1.5f);
        EXPECT_EQ(TorpedoCamRawImageHolder::ActiveProjectileCams(), shooter == me ? 2 : 0);
        Run(8);
        EXPECT_EQ(TorpedoCamRawImageHolder::ActiveProjectileCams(), 0);
    }
}
