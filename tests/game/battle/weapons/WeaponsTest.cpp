// Every boat, weapon and torpedo of the shipped tables, by what it hits in a real battle.
#include "engine/core/Scenes.h"
#include "engine/maths/Maths.h"
#include "engine/physics/Body.h"
#include "engine/templates/Templates.h"
#include "game/battle/player/ConsumableModuleBuff.h"
#include "game/battle/player/PlayerEquipment.h"
#include "game/battle/player/PlayerStatusController.h"
#include "game/battle/subsystems/ShipTurret.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/weapons/Projectile.h"
#include "game/battle/weapons/TriggerForProjectile.h"
#include "game/battle/weapons/Weapon.h"
#include "sharedlogic/tables/Definitions.h"
#include "sharedlogic/tables/PseudoDefinitions.h"
#include "tests/game/battle/StillBattle.h"

#include <gtest/gtest.h>

namespace weaponsTest {

// The player fires its weapons directly, at hulls that take any amount.
class Weapons : public testing::Test, public StillBattle {
protected:
    struct Taken {
        Ref<PlayerController> victim;
        ProjectileDamage damage;
    };

    Weapons() {
        // The event is shared by all hulls and the handler holds this fixture, so the destructor
        // must unsubscribe it. The type is checked before the cast, and the damage is copied
        // because it is kept after the handler returns.
        _listener = FireableBase::ShipDamage.Subscribe([this](Ref<PlayerController> victim, const DamageBase& damage) {
            if (damage.TypeOfDamage == DamageType::Projectile)
                hits.push_back({victim, static_cast<const ProjectileDamage&>(damage)});
        });
        for (const Ref<PlayerController>& bot : enemies) {
            // Far more than a test deals, so no enemy dies midway. The reset comes second, to fill
            // the hull up to the new maximum.
            bot->Ship()->Fireable()->HealthMax = 100'000'000;
            bot->Ship()->Fireable()->ResetHealth();
        }
    }
    ~Weapons() override { FireableBase::ShipDamage.Unsubscribe(_listener); }

    // Looks the weapon up at each call, so after a change of ship it gives the new ship's weapon.
    // A reference taken before must not be used after that.
    Weapon& Mine(int slot) { return *Subsystem(me, slot).As<ShipTurret>()->WeaponRef; }
    Vec3 FromMe(Vec3 offset) { return me->Place().Position() + offset; }
    // The offset runs along the world's axes, whatever the player's heading. The default yaw of 90
    // lays the bot broadside to a shot along z.
    void Put(const Ref<PlayerController>& bot, Vec3 offset, float yaw = 90) {
        bot->Rigidbody()->Teleport(FromMe(offset), Quat::Euler(0, yaw, 0));
    }
    // Goes straight to the weapon, past the ship's controls. The target is set even when null, so
    // a lock from an earlier shot does not carry over, and the special row is handed in just
    // before Fire because it counts for the next projectile.
    void Shoot(int slot, Vec3 point, const Ref<ShipBase>& lockedOn = nullptr, const char* special = nullptr) {
        Weapon& weapon = Mine(slot);
        weapon.InstantReload();
        game.Until([&] { return weapon.CanFire(); }, 1);
        weapon.SetTarget(lockedOn);
        weapon.SetTargetPoint(point);
        weapon.SetNormalizedAimingDuration(lockedOn ? 1 : 0);
        if (special) weapon.SetNextProjectileDef(game.Get<PseudoDefinitions>()->GetProjectileDef(special));
        weapon.Fire();
    }
    void ShootLocked(const char* special = nullptr) { Shoot(Tubes, enemy->Place().Position(), enemy->Ship(), special); }
    // A torpedo that no pool knows, so that a test may change it before `Launch`.
    Ref<Projectile> SpareTorpedo() { return Projectile::Spawn("Torpedo", false, FromMe({0, 0, 40}), {}); }
    // The damage comes from the player's tubes but the behaviour from the given row, so a test can
    // pass an altered copy.
    void Launch(Projectile& torpedo, const Ref<ProjectileDef>& row) {
        torpedo.Setup(&Mine(Tubes), row, enemy->Ship(), enemy->Place().Position(), me, 1, 1);
    }
    // What was hit, once nothing flies any more.
    std::vector<Taken> Outcome() {
        // Waits only for pooled projectiles; a test with a spare torpedo has to see that one to
        // its end itself. The list is emptied on return, so each call reports just the hits since
        // the last.
        EXPECT_TRUE(game.Until([] { return engine::Pool::Of("Projectiles").CountOut() == 0; }, 21));
        game.App().Frames(3);
        return std::exchange(hits, {});
    }
    // Takes the critical factor out again, so 150 from a critical hit compares as 100 and chance
    // cannot upset the checks.
    static float Plain(const ProjectileDamage& damage) {
        return damage.IsCritical ? damage.Value / 1.5f : damage.Value;
    }
    bool IsLight(const Ref<PlayerController>& player) {
        return game.Get<Definitions>()->SubmarineDefDict.At(player->Ship()->ShipID)->BoatType == SubmarineType::Light;
    }
    Ref<engine::Object> Make(const char* xml, Vec3 offset) {
        return engine::Templates::FromText(xml)->Copy({.position = FromMe(offset)});
    }

    std::vector<Taken> hits;

private:
    int _listener = 0;
};

TEST_F(Weapons, EveryBoatHitsFromEveryFirePointWithTheDamageOfItsRow) {
    for (const Ref<SubmarineDef>& boat : game.Get<Definitions>()->SubmarineDefs) { // those of the missions too
        me->SetPlayerShip(boat->Id, 0, {});
        int slot = 0;
        // Fits the boat's default items into slots 0, 1, 2 and so on, in the order the boat lists
        // them.
        for (const String& weapon : me->Ship()->GetDefaultEquimpent())
            me->Equipment()->SetItemToSlot(weapon, -1, slot++);
        for (float bearing : {0.f, 90.f}) {
            SCOPED_TRACE(Format("{} at {} degrees", boat->Id, bearing).Std());
            // Bearing 0 puts the enemy at (0, 0, 200) and 90 at (200, 0, 0), so weapons have to
            // hit ahead and abeam.
            Put(enemy, Quat::Euler(0, bearing, 0) * Vec3(0, 0, 200));
            for (int kind : {Tubes, Turret})
                for (size_t shot = 0; shot < Mine(kind).GetFirePoints().size(); shot++)
                    Shoot(kind, enemy->Place().Position());
            std::vector<Taken> taken = Outcome();
            for (int kind : {Tubes, Turret}) {
                const Weapon& weapon = Mine(kind);
                const RuzivevedOtats& stats = me->Ship()->Stats();
                const ProjectileDef& shell = *weapon._ProjectileDef();
                // Damage of one projectile: with firepower 600, a burst of 2, a ship factor of 1.1
                // and a multiplier of 0.9 it is 600 / 2 * 1.1 * 0.9 = 297. Hits count only if they
                // bear this weapon's id and lie within 1 of that.
                float each = weapon.Firepower() / static_cast<float>(weapon.Def->PjlInBurst()) *
                             (kind == Tubes ? stats.MainWeapon : stats.SecondWeapon) *
                             (IsLight(enemy) ? shell.WeaponDmgMulLightBoats() : shell.WeaponDmgMulHeavyBoats());
                auto fits = [&](const Taken& hit) {
                    return hit.damage.WeaponIndex == weapon.UId && std::abs(Plain(hit.damage) - each) < 1;
                };
                // Without this, a weapon with no fire points would pass the next check as 0 hits
                // of 0.
                EXPECT_FALSE(weapon.GetFirePoints().empty());
                EXPECT_EQ(std::ranges::count_if(taken, fits), std::ssize(weapon.GetFirePoints())) << "slot " << kind;
            }
        }
    }
}

TEST_F(Weapons, EveryKindOfTorpedoHasItsEffect) {
    struct Kind {
        const char* id;
        float share; // of a torpedo's damage, for each hit
        std::optional<StatusType> status;
        bool reachesNeighbour = false, inFragments = false;
    };
    const Kind kinds[] = {{"torp_heavy_1", 1.25f},
                          {"torp_fire_1", 1, StatusType::Fire},
                          {"torp_breach_1", 1, StatusType::Depressurization},
                          {"torp_shock_1", 0.9f, StatusType::TurbineMalfunction},
                          {"torp_blast_1", 0.9f, {}, true},
                          {"torp_cluster_1", 0.25f, {}, false, true}};
    auto isTorpedo = [](const auto& module) { return module->Type == ConsumableModuleType::Torpedo; };
    // Fails as soon as the tables hold a torpedo module that is not listed above, so a new kind
    // needs an entry here.
    ASSERT_EQ(std::ranges::count_if(game.Get<Definitions>()->ConsumableModuleDefs, isTorpedo), std::ssize(kinds));

    float whole = Mine(Tubes).Firepower() / 2 * me->Ship()->Stats().MainWeapon;
    for (const Kind& kind : kinds) {
        SCOPED_TRACE(kind.id);
        Put(enemy, {200, 0, 120}, 150); // not along an axis of the world
        // The neighbour lies 45 below the enemy, near enough for a blast. For the cluster it is
        // moved far behind the player, where no fragment should stray into the count.
        Put(enemies[1], {200, kind.inFragments ? 0 : -45.f, kind.inFragments ? -600 : 120.f}, 150);
        enemy->PlayerStatusController()->ClearAllStatuses();
        int direct = 0, around = 0, shots = 0;
        auto struck = [&] { return !kind.status || enemy->PlayerStatusController()->IsActive(*kind.status); };
        // One shot is enough for most kinds, but a status may fail to take, so such a kind goes on
        // until it does, for up to 12 shots. The cluster fires 4, since how many fragments hit
        // varies. A fire torpedo that takes on its third shot leaves shots at 3 and must have 3
        // direct hits.
        do {
            ShootLocked(kind.id);
            for (const Taken& hit : Outcome()) {
                (hit.victim == enemy ? direct : around)++;
                if (hit.victim == enemy)
                    EXPECT_NEAR(Plain(hit.damage), whole * kind.share, 1);
                else
                    EXPECT_TRUE(hit.damage.IsAOE && Plain(hit.damage) < whole * kind.share * 0.7f);
            }
        } while (++shots < (kind.inFragments ? 4 : 1) || (!struck() && shots < 12));
        EXPECT_TRUE(struck());
        RecordProperty(kind.id, direct);
        // The cluster needs 4 hits a shot on average, 16 in all; every other kind exactly one a
        // shot.
        EXPECT_TRUE(kind.inFragments ? direct >= 4 * shots : direct == shots) << direct << " hits of " << shots;
        EXPECT_EQ(around, kind.reachesNeighbour ? shots : 0);
    }
}

TEST_F(Weapons, AClusterScattersAsItsRowSays) {
    using enum SpewerSpawnDistribution;
    // A copy, because the loop changes the spread and the table's row must stay as it is.
    auto row = New<ProjectileDef>(*game.Get<PseudoDefinitions>()->GetProjectileDef("torp_cluster_1"));
    Put(enemy, {0, 0, 2000});
    // The angle is how far the outermost fragment may point away from the torpedo's course, so a
    // cone of 15 opens 15 degrees to each side.
    for (auto [spread, degrees] :
         {std::pair(Linear, 0), {ConeNarrow, 15}, {ConeMiddle, 30}, {ConeWide, 60}, {Spherical, 180}}) {
        SCOPED_TRACE(degrees);
        row->_spewerSpawnDistribution = spread;
        Ref<Projectile> torpedo = SpareTorpedo();
        Launch(*torpedo, row);
        // Bursts the torpedo where it is, without a victim; the enemy is 2000 away and plays no
        // part.
        torpedo->Hit(nullptr);
        int fragments = 0;
        float widest = 0;
        for (const Ref<Projectile>& one : engine::Scenes::All<Projectile>()) {
            // The search also returns projectiles that are not fragments, such as the torpedo
            // itself. Fragments are removed once measured, or the next spread would count them
            // again.
            if (one->Def()->Id() != row->SpewerProjectileDefId()) continue;
            fragments++;
            widest = std::max(widest, engine::Angle(Vec3::Forward(), one->Place().Forward()));
            one->KIll();
        }
        EXPECT_EQ(fragments, row->SpewerAmount());
        EXPECT_NEAR(widest, degrees, spread == Spherical ? 91 : 0.5); // however a ball is turned, some fly backwards
        game.App().Frames(2);
    }
}

TEST_F(Weapons, AVerticalTorpedoClimbsAndStillHits) {
    auto row = New<ProjectileDef>(*Mine(Tubes)._ProjectileDef());
    row->_guidanceAngularSpeed = 0.15f; // a shipped torpedo's guidance would hold it down
    row->_launchGuidanceAngularTime = 0.1f;
    Put(enemy, {0, 0, 400});
    for (auto way : {ProjectileFlyBehaviour::FORWARD, ProjectileFlyBehaviour::VERTICALLY}) {
        Ref<Projectile> torpedo = SpareTorpedo();
        torpedo->FlyBehaviour = way;
        Launch(*torpedo, row);
        float highest = 0;
        // The reference turns null when the torpedo is gone, which ends the loop. It has to run
        // that far, since Outcome does not wait for a torpedo outside the pool.
        for (int frame = 0; torpedo && frame < 2000; frame++, game.App().Frames())
            highest = std::max(highest, torpedo->Place().Position().y - FromMe({}).y);
        EXPECT_EQ(highest > 20, way == ProjectileFlyBehaviour::VERTICALLY) << highest;
        EXPECT_EQ(Outcome().size(), 1u);
    }
}

TEST_F(Weapons, ALockedTorpedoHuntsItsTargetUnlessRockIsInTheWay) {
    // Fires at an enemy that then slides sideways by 0.9 a frame, to about 161 after 180 frames,
    // and returns the number of hits. Without a lock the shot goes to where the enemy was and
    // misses.
    auto crossing = [&](bool locked) {
        Put(enemy, {0, 30, 400});
        Shoot(Tubes, enemy->Place().Position(), locked ? enemy->Ship() : nullptr);
        for (int frame = 0; frame < 180; frame++) {
            Put(enemy, {0.9f * static_cast<float>(frame), 30, 400});
            game.App().Frames(1);
        }
        return Outcome().size();
    };
    EXPECT_EQ(crossing(true), 1u);
    EXPECT_EQ(crossing(false), 0u);
    // A wall from x -60 to 160, across z 330 to 350, just before the enemy's path at 400. The
    // straight line to the enemy's last place crosses it at about x 137, so even the lock does not
    // help.
    Make(R"(<object layer="Foreground" tags="Ground"><BoxCollider size="220,200,20"/></object>)", {50, 0, 340});
    EXPECT_EQ(crossing(true), 0u);
}

// The shot is aimed level while both boats lie 70 deeper. The dead one, halfway along, must let it
// pass, and the living one behind must still take it.
TEST_F(Weapons, AnUnguidedShotHitsAtAnyDepthButNoWreck) {
    Put(enemy, {0, -70, 300});
    Put(enemies[1], {0, -70, 150});
    enemies[1]->Ship()->Fireable()->SetIsDead(true);
    Shoot(Turret, FromMe({0, 0, 300}));
    std::vector<Taken> taken = Outcome();
    ASSERT_EQ(taken.size(), 1u);
    EXPECT_EQ(taken[0].victim, enemy);
}

TEST_F(Weapons, AMateStopsAShotUnhurtAndOnlyMarkedTriggersDo) {
    Put(mates[0], {0, 0, 100});
    ShootLocked();
    EXPECT_TRUE(Outcome().empty());
    // Moves the mate behind the player, so that from here on only the trigger can stop a shot.
    Put(mates[0], {0, 0, -300});

    Ref<engine::Object> trigger =
        Make(R"(<object layer="Triggers"><BoxCollider size="60,60,10" isTrigger="true"/></object>)", {0, 0, 100});
    ShootLocked();
    // A plain trigger lets the torpedo through to the enemy. Once it carries the component below,
    // the same shot ends there, and its event is raised exactly once.
    EXPECT_EQ(Outcome().size(), 1u);
    int told = 0;
    trigger->Add<TriggerForProjectile>()->ExternalCollision.Subscribe([&] { told++; });
    ShootLocked();
    EXPECT_TRUE(Outcome().empty());
    EXPECT_EQ(told, 1);
}

TEST_F(Weapons, ATorpedoOutlivesTheVesselThatFiredIt) {
    ShootLocked();
    float before = Plain(Outcome().at(0).damage);
    ShootLocked();
    // Changes the ship while the torpedo is still on its way, so the weapon that fired it belongs
    // to a ship the player no longer has. The damage must stay what it was.
    me->SetPlayerShip("west_t6_1", 0, {});
    EXPECT_NEAR(Plain(Outcome().at(0).damage), before, 1);
}

TEST_F(Weapons, ASpecialTorpedoIsSpentOnlyByAShot) {
    Ref<ShipSubsystemBase> tubes = Subsystem(me, Tubes);
    Use("torp_heavy_1");
    tubes->SetTargetPoint(enemy->Place().Position());
    // Puts the tubes into reload, so the use by hand right after launches nothing and the special
    // torpedo has to stay in its slot.
    Mine(Tubes).QuickReload(5);
    tubes->UseSubsystemByHand();
    EXPECT_EQ(Subsystem(me, SpareSlot)->CurrentAmmo(), 1);

    std::vector<ProjectileDamage> volley = Volley(me, enemy);
    ASSERT_EQ(volley.size(), 2u);
    auto row = [&](const ProjectileDamage& hit) {
        return game.Get<PseudoDefinitions>()->GetProjectileAt(hit.ProjectileIndex);
    };
    // True if exactly one of the two is the special torpedo: one of each passes, while two special
    // or two plain ones fail.
    EXPECT_NE(row(volley[0])->Id() == "torp_heavy_1", row(volley[1])->Id() == "torp_heavy_1");
    EXPECT_EQ(Subsystem(me, SpareSlot)->CurrentAmmo(), 0);
    EXPECT_FALSE(tubes->AttachedModule);
}

TEST_F(Weapons, SlotsLoadOneByOneAndCountWhenFull) {
    Weapon& gun = Mine(Turret);
    // The weapon gets its own copy of the definition, so the new handling does not reach others
    // that use the table's row.
    gun.Def = New<WeaponDef>(*gun.Def);
    gun.Def->_handleType = WeaponShootHandleType::INDIVIDUAL;
    gun.InstantReload();
    // Both base classes have a Run, so the name must say which one is meant.
    StillBattle::Run(0.1f);
    EXPECT_NEAR(gun.GetCurrentReloadTimeNormalized(), 1, 1e-5);
    gun.Fire();
    // Half a slot's reload after one shot, only the last of the three slots is loading, at 0.5.
    // The others are full, so the gun can still fire.
    StillBattle::Run(gun.SingleShotReloadTime() / 2);
    std::span<const float> slots = gun.GetCurrentAmmoReloadTimesNormalized();
    ASSERT_EQ(slots.size(), 3u);
    EXPECT_EQ(slots[1], 1);
    EXPECT_NEAR(slots[2], 0.5, 0.05);
    EXPECT_TRUE(gun.HasAmmo());
}

TEST_F(Weapons, ATurretOnTwoAxesIsOnTargetOnceItHasTurnedAndWithinReach) {
    Ref<ShipTurret> turret = Subsystem(me, Turret).As<ShipTurret>();
    me->Ship()->IsOnline = false;
    turret->TurretRotateType = TurretRotationType::TwoAxis;
    turret->TurretTranslateSpeedY = 3;
    Put(enemy, {200, 0, 0});
    turret->SetTarget(enemy->Ship());
    // Two frames are too few to turn towards an enemy abeam, so the turret must not claim to be on
    // target yet.
    game.App().Frames(2);
    EXPECT_FALSE(turret->IsOnTarget());
    EXPECT_TRUE(game.Until([&] { return turret->IsOnTarget(); }, 2));
    // Same direction, only further off: the turret still points at the enemy, so it is the
    // distance alone that takes it off target.
    Put(enemy, {900, 0, 0});
    game.App().Frames(2);
    EXPECT_FALSE(turret->IsOnTarget());
}

// The trap is put at the player's own position, so contact comes at once and needs no steering.
TEST_F(Weapons, ATrapSinksWhoTakesIt) {
    Make(R"(<object layer="Triggers"><SphereCollider radius="9" isTrigger="true"/><StealthPickupObject/>
            <DamageOnCollision explosionSfx="BigBlast"/></object>)",
         {});
    EXPECT_TRUE(game.Until([&] { return me->IsDead(); }, 1));
}

TEST_F(Weapons, DeathEndsARunningAbility) {
    Use("armour_1");
    // Makes sure that the ability has really begun; otherwise the 0 at the end would prove
    // nothing.
    ASSERT_LT(me->ModuleBuff()->UltimateIncomingDamageReduce, 0);
    Hit(enemy, me, 1);
    game.App().Frames(2);
    EXPECT_EQ(me->ModuleBuff()->UltimateIncomingDamageReduce, 0);
}

} // namespace weaponsTest
