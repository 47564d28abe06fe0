/*
 * Stages small battles in the StillBattle fixture and checks what a player's sonar hears, whom it
 * remembers as an attacker and where it aims. Most tests follow one path: place the boats, give
 * one of them thrust or make it noisy, let battle time run, then read the sum of the noise or the
 * state of a helper. The time between cause and reading matters, since noises and attackers show
 * up and fade while the battle runs. Settings and perks go in through the fixture's second
 * argument, a function that prepares the player. The last test needs no battle and drives the
 * status icon alone.
 */
#include "engine/physics/Body.h"
#include "engine/render/MeshRenderer.h"
#include "engine/templates/Templates.h"
#include "engine/ui/widgets/Image.h"
#include "game/battle/controls/ControlsUtilities.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/sonar/NoiseStatus.h"
#include "game/battle/sonar/PlayerVisibilityController.h"
#include "game/battle/sonar/RadialSonarController.h"
#include "game/battle/targeting/AimingHelper.h"
#include "game/battle/targeting/PlayerAttackerController.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/core/Utilities.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/PerksModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "tests/game/battle/StillBattle.h"

#include <gtest/gtest.h>

TEST(Sonar, HearsEnemiesAndOwnSplashesButNoMates) {
    StillBattle battle;
    RadialSonarController& sonar = *battle.me->RadialSonar();
    // The mate is loud in two ways, by its engine and by a shot, yet the sum must stay 0. With
    // nothing heard, the position of the loudest noise is the default Vec3().
    battle.Face(550); // half of its range
    battle.mates[0]->Rigidbody()->Teleport({5200, -120, 0});
    battle.mates[0]->Movement()->SetThrusterValue(1);
    battle.mates[0]->VisibilityController()->NotifyFiredWeapon();
    battle.Run(0.5f);
    EXPECT_EQ(sonar.GetNoiseSum(0), 0);
    EXPECT_EQ(sonar.GetMaxNoiseWorldPosition(0), Vec3());

    // From 550, half the range, a running engine counts for about 0.5, and the loudest position
    // must lie within 1 of that enemy.
    battle.enemy->Movement()->SetThrusterValue(1);
    battle.Run(0.3f);
    EXPECT_NEAR(sonar.GetNoiseSum(0.5f), 0.5f, 0.05f);
    EXPECT_LT(Distance(sonar.GetMaxNoiseWorldPosition(0.5f), battle.enemy->Place().Position()), 1);

    // The enemy's engine is stopped first, so that the sum above 1.3 comes from the player's own
    // collision. Three seconds later it must have faded to nothing.
    battle.enemy->Movement()->ResetMovement();
    battle.me->VisibilityController()->NotifyCollision();
    battle.Run(0.3f);
    EXPECT_GT(sonar.GetNoiseSum(0), 1.3f);
    battle.Run(3);
    EXPECT_EQ(sonar.GetNoiseSum(0), 0);

    auto noise = engine::Templates::FromText(
        R"(<object name="Noise"><RadialSonarSoundSource intencity="1" initializeOnEnable="true" continious="true"/></object>)");
    // Forty sources of intensity 1 are more than fit: 28 heard and four slots held make 32.
    for (int i = 0; i < 40; i++) noise->Copy({.position = battle.me->Place().Position()});
    battle.Run(0.3f);
    EXPECT_NEAR(sonar.GetNoiseSum(0), 28, 1.1f); // the enemies' silent engines keep their four slots
}

TEST(Sonar, APerkForItReachesTheBattle) {
    StillBattle battle({}, [] {
        Ref<S::SubmarineItem> boat = Service<RuzivevedoModule>()->GetActiveSubmarine();
        // The perk can be chosen only when it is on offer, so the boat is levelled until a draw
        // contains it.
        do // the offer is drawn
            SharedLogicCommand::PerksModule::LevelUp(boat, 5);
        while (!Service<PerksModule>()->PerksToChoose(boat->SerialId).Contains("perk_sonar"));
        SharedLogicCommand::PerksModule::ChoosePerk(boat->SerialId, "perk_sonar");
    });
    // The enemy must be heard at 1.08 times the radius and no longer at 1.25. The 1.15 in the
    // check only tells the two cases apart.
    for (float share : {1.08f, 1.25f}) {
        battle.Face(share * battle.me->Ship()->ShipDef->SonarRadius);
        // The other enemies go far off, so that any noise can only come from the one under test.
        for (const auto& enemy : battle.enemies)
            if (enemy != battle.enemy) enemy->Rigidbody()->Teleport({-5000, -120, -9000});
        battle.enemy->Movement()->SetThrusterValue(1);
        battle.Run(1);
        EXPECT_EQ(battle.me->RadialSonar()->GetNoiseSum(0) > 0, share < 1.15f) << share;
    }
}

TEST(Sonar, ItsSwitchInTheSettingsHidesTheRingButNotTheNoise) {
    for (bool isOn : {true, false}) {
        StillBattle battle({}, [isOn] { ControlsUtilities::SetSonarSettings(isOn); });
        RadialSonarController& sonar = *battle.me->RadialSonar();
        EXPECT_EQ(sonar.Owner().ChildNamed("Ring")->IsActive(), isOn);
        EXPECT_EQ(sonar.Find<engine::MeshRenderer>()->Enabled(), isOn);
        battle.enemy->Movement()->SetThrusterValue(1);
        battle.Run(0.3f);
        EXPECT_GT(sonar.GetNoiseSum(0), 0);
    }
}

TEST(Sonar, AttackersAreRememberedAndTargetsLed) {
    StillBattle battle;
    PlayerAttackerController& attackers = *battle.me->AttackerController();
    // One step to each side of 900 pins the distance that still counts as nearby.
    battle.Face(899);
    EXPECT_TRUE(battle.me->VisibilityController()->CheckAnyoneNearby());
    battle.Face(901);
    EXPECT_FALSE(battle.me->VisibilityController()->CheckAnyoneNearby());

    battle.enemy->Rigidbody()->Teleport({4800, -120, 300}, Quat::Euler(0, 90, 0));
    battle.enemy->Movement()->SetThrusterValue(1);
    attackers.AddAttacker(battle.enemy);
    // After 9.9 seconds the attacker is still listed and after 10.1 it is not, but HasAttacker
    // goes on knowing it.
    battle.Run(9.9f);
    EXPECT_EQ(attackers.GetAttackers().size(), 1u);
    battle.Run(0.2f);
    EXPECT_TRUE(attackers.GetAttackers().empty());
    EXPECT_TRUE(attackers.HasAttacker(battle.enemy));

    AimingHelper& helper = *battle.me->AimingHelper();
    Vec3 target = battle.enemy->Place().Position();
    helper.SetTarget(battle.enemy);
    // A projectile speed of 0 means no lead: the prediction is the target's own position.
    helper.SetProjectileSpeed(0);
    EXPECT_EQ(helper.PredictHitPoint(), target);
    helper.SetProjectileSpeed(200);
    Vec3 hit = helper.PredictHitPoint();
    // Target and projectile must need the same time to the hit point, within 0.02 seconds. The
    // enemy has to be moving, or this would divide by zero.
    EXPECT_NEAR(Distance(hit, target) / battle.enemy->Rigidbody()->Velocity().Length(),
                Distance(hit, battle.me->Place().Position()) / 200, 0.02f);
}

TEST(Sonar, APatrolShowsItsAlarmInTheStealthModeOnly) {
    engine::Headless app;
    auto status = engine::Templates::FromText(R"(<object name="Bar"><Canvas/>
        <NoiseStatus status="#Ear" fill="#Ear" icon="#Ear"/><object name="Ear"><Image/></object></object>)")
                      ->Copy()
                      ->Find<NoiseStatus>();
    // All three references name the one image, so it shows activity, colour and fill together. The
    // search takes in inactive objects because the icon may already be hidden.
    Ref<engine::Image> ear = status->Find<engine::Image>(engine::Down, engine::AlsoInactive);
    status->SetNoiseStatus(2, 0.5f);
    EXPECT_FALSE(ear->Owner().IsActive());
    Utilities::SetRoundType(S::RoundType::SP_STEALTH);
    status->SetNoiseStatus(2, 0.5f);
    EXPECT_TRUE(ear->Owner().IsActive());
    EXPECT_EQ(ear->Colour(), Colour(1, 0, 0));
    EXPECT_EQ(ear->Fill(), 0.5f);
}
