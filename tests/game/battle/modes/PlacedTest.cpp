// What levels and missions place for the player to meet, as shipped.
#include "engine/core/Scenes.h"
#include "engine/physics/Body.h"
#include "engine/render/Camera.h"
#include "engine/render/LensFlare.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/layout/UiTransform.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/effects/Effects.h"
#include "game/battle/effects/props/WhaleAnimationsController.h"
#include "game/battle/pickups/ShieldBase.h"
#include "game/battle/subsystems/ShipTurret.h"
#include "game/battle/targeting/PlayerTargetableSearcher.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/vessels/ShipHardpoint.h"
#include "game/battle/vessels/ShipHardpointSystem.h"
#include "game/battle/vessels/visuals/ShipTrusters.h"
#include "game/battle/weapons/Weapon.h"
#include "tests/game/battle/StillBattle.h"
#include "tests/game/battle/modes/Referee.h"

#include <gtest/gtest.h>

namespace placed {

using engine::Scenes;

// One shot of the player's turret at a point, from so far south of it.
void ShootAt(StillBattle& battle, Vec3 point, float distance) {
    // The boat is stopped before it is moved, so that it does not drift off the line of fire while
    // the turret gets ready.
    battle.me->Movement()->ResetMovement();
    battle.me->Rigidbody()->Teleport(point - Vec3(0, 0, distance));
    Ref<ShipTurret> turret = StillBattle::Subsystem(battle.me, StillBattle::Turret).As<ShipTurret>();
    // Each call gets a fresh round, whatever the last one used up; half a second passes before the
    // shot and 1.5 more for the flight and the hit.
    turret->ReloadAmmoSubsytem();
    battle.Run(0.5f);
    battle.me->OnUseTurret(StillBattle::Turret, point, 0, false);
    battle.Run(1.5f);
}

TEST(Placed, TheWhaleSwimsUntilItIsShotAndRisesDead) {
    StillBattle battle({.level = "levelCTP05"});
    Ref<WhaleAnimationsController> whale = Scenes::Find<WhaleAnimationsController>();
    auto at = [&] { return whale->Place().Position(); };
    Vec3 before = at();
    battle.Run(5);
    // 27 units in 5 seconds make a speed of about 5.4 a second.
    EXPECT_NEAR(Distance(at(), before), 27, 3) << "it swims";
    // A whale that stays put over 0.1 seconds counts as dead. The first check compares with the
    // place before the five seconds of swimming, so at least one shot is fired, and twelve are the
    // limit.
    for (int shots = 0; shots < 12 && at() != before; shots++) {
        // Aims 2 units ahead along its course, because the whale swims on while ShootAt waits half
        // a second.
        ShootAt(battle, at() + whale->Place().Forward() * 2, 60);
        before = at();
        battle.Run(0.1f);
    }
    battle.Run(12);
    EXPECT_NEAR(at().y, -15, 0.1f);
    // Up().y is 1 when upright and -1 upside down; the turn is read from the first child, the
    // height from the whale itself.
    EXPECT_LT(whale->Place().Child(0).Up().y, -0.9f) << "belly up";
}

TEST(Placed, AShieldGuardsTheLightshipAndComesBack) {
    Ref<Referee> battle = New<Referee>("c2_m1_medium");
    Ref<ShieldBase> shield = Scenes::Find<ShieldBase>();
    // The order of the conditions guards the calls: SpecialShip and its Ship may still be empty
    // while the battle starts.
    battle->PlayUntil([&] { return Referee::SpecialShip() && Referee::SpecialShip()->Ship() && shield->IsOn(); }, {},
                      30);
    FireableBase& ship = *Referee::SpecialShip()->Ship()->Fireable();
    const int whole = ship.Health();
    battle->PlayUntil([&] { return !shield->IsOn(); }, {}, 200); // the enemies shoot at it
    // The shield takes the fire first: when it gives out, the ship has lost less than a fifth of
    // its health.
    EXPECT_GT(ship.Health(), whole * 0.8f);
    battle->PlayUntil([&] { return shield->IsOn(); }, {}, 50);
    EXPECT_EQ(shield->Fireable()->Health(), shield->Fireable()->HealthMax);
}

TEST(Placed, TrapsLieAmongThePickupsOfHarderMissions) {
    for (const char* mission : {"c2_m0_easy", "c2_m0_medium"}) {
        Ref<Referee> battle = New<Referee>(mission);
        battle->Heals = false;
        battle->Play(4);
        Ref<engine::Object> trap = Scenes::FindNamed("Trap1");
        // Holds both ways: no trap in the easy mission, one in the medium.
        EXPECT_EQ(!trap, String(mission).Contains("easy"));
        if (!trap) continue;
        PlayerController& me = Referee::Player();
        const float whole = me.GetHealth();
        Referee::Put(me, trap->Place().Position());
        battle->Play(1);
        EXPECT_LT(me.GetHealth(), whole - 1500);
        EXPECT_FALSE(trap->ChildNamed("Look")->IsActive());
    }
}

TEST(Placed, TheBossesRayPointsAtItsTargetWhileItFires) {
    StillBattle battle;
    Ref<ShipHardpoint> mount = battle.enemy->HardpointSystem()->GetHardpointById(StillBattle::Turret);
    // The ray takes the place of the turret, so it must be fetched from the mount afterwards, and
    // it is fired through the same hardpoint id.
    mount->InstallSubsystem("Aux_Boss_ray");
    Ref<ShipTurret> ray = mount->GetCurrentSubsystem().As<ShipTurret>();
    battle.enemy->TargetableSearcher()->SetEnabled(true);
    // An ASSERT, since without a target or ammunition the checks after the shot would mean
    // nothing.
    ASSERT_TRUE(battle.game.Until([&] { return ray->IsOnTarget() && ray->WeaponRef->HasAmmo(); }, 20));
    battle.Run(0.1f);
    EXPECT_TRUE(ray->Owner().ChildNamed("Muzzle/Laser")->IsActive());
    battle.enemy->OnUseTurret(StillBattle::Turret, battle.me->Place().Position(), 0, false);
    battle.Run(0.3f);
    EXPECT_TRUE(Scenes::FindNamed("AttackLine"));
    battle.Run(1);
    auto beam = ray->Owner().ChildNamed("Muzzle/Beam")->Find<engine::LineRenderer>();
    EXPECT_TRUE(beam->Owner().IsActive() && ray->Find<engine::AudioSource>()->IsPlaying());
    EXPECT_LT(Distance(beam->points.back(), battle.me->Place().Position()), 40);
    battle.Calm(battle.enemy);
    battle.Run(9);
    // Both must have stopped: the check fails if either the beam or the sound goes on.
    EXPECT_FALSE(beam->Owner().IsActive() || ray->Find<engine::AudioSource>()->IsPlaying());
    EXPECT_FALSE(Scenes::FindNamed("AttackLine"));
}

TEST(Placed, ThrustersPushABoatThatTurnsOnTheSpot) {
    StillBattle battle;
    auto pushing = [&] {
        std::string sides;
        for (const ShipTrusterHolder& holder : battle.me->Ship()->Find<ShipTrusters>()->Holders())
            if (holder.Active()) sides += std::string(EnumText(holder.trusterMovementType)) + " ";
        return sides;
    };
    EXPECT_EQ(pushing(), "");
    battle.game.Play("down D\nadvance 1.5");
    EXPECT_EQ(pushing(), "RIGHT RIGHT ");
    // D is still held, so the turn goes on and only the forward drive changes.
    battle.me->Movement()->SetThrusterValue(1);
    battle.Run(1);
    EXPECT_EQ(pushing(), "") << "under way the rudder does it";
    battle.game.Play("up D");
}

TEST(Placed, ASpecialShipGlowsAndDissolvesWhereItIs) {
    Ref<Referee> battle = New<Referee>("c1_m1_easy");
    battle->PlayUntil([] { return Referee::SpecialShip() && Referee::SpecialShip()->Ship(); }, {}, 30);
    // Fetched before the sinking, while the ship's object can still be reached by way of
    // SpecialShip.
    auto embers = Referee::SpecialShip()->Ship()->Owner().ChildNamed("Embers")->Find<engine::MeshRenderer>();
    auto dissolved = [&] { return embers->Material()->Get<float>("_DissolvePower"); };
    EXPECT_FALSE(embers->Enabled());
    Referee::Sink(*Referee::SpecialShip());
    battle->Game.App().Run(0.7f);
    EXPECT_TRUE(embers->Enabled());
    const float soon = dissolved();
    EXPECT_GT(soon, 0);
    battle->Game.App().Run(1); // the match is lost, and time slows down
    // Slowed time lets a full second of running add little, so only 0.1 more is asked.
    EXPECT_GT(dissolved(), soon + 0.1f);
}

TEST(Placed, ABlastFlaresAndAMarkStandsOverTheGoal) {
    Ref<Referee> battle = New<Referee>("c1_m1_easy");
    battle->PlayUntil([] { return Referee::SpecialShip() && Referee::SpecialShip()->Ship(); }, {}, 30);
    // The handle is kept because the flare is read again after it has faded.
    engine::Pooled blast = Effects::Spawn("TorpedoBlast", Referee::Player().Place().Position());
    battle->Game.App().Run(0.1f);
    EXPECT_GT(blast->Find<engine::LensFlare>(engine::Down)->brightness, 0.4f);
    battle->Game.App().Run(1);
    EXPECT_EQ(blast->Find<engine::LensFlare>(engine::Down)->brightness, 0);

    battle->Game.Play("look at GoalMark\nadvance 0.1");
    Ref<engine::Object> mark = Scenes::FindNamed("GoalMark");
    // The sign's own position is already in screen units, so its x and y compare directly with the
    // projected mark.
    Vec2 sign = mark->ChildNamed("Screen/Sign")->Place().Position().XY();
    EXPECT_LT(Distance(sign, engine::Camera::Main()->WorldToScreen(mark->Place().Position()).XY()), 1);
}

} // namespace placed
