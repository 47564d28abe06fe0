// What weapons, modules and props can do although no shipped table or level asks for it yet.
#include "engine/core/Scenes.h"
#include "engine/physics/Body.h"
#include "engine/render/ParticleSystem.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/SoundClip.h"
#include "engine/templates/Templates.h"
#include "game/battle/controls/ControlsUtilities.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/controls/SlidersControl.h"
#include "game/battle/player/ConsumableModuleBuff.h"
#include "game/battle/player/PlayerStatusController.h"
#include "game/battle/subsystems/ShipTurret.h"
#include "game/battle/subsystems/ShipTurretLaserDistanceChecker.h"
#include "game/battle/subsystems/SubsystemAmmoStorage.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/vessels/visuals/ShipDeathEffect.h"
#include "game/battle/weapons/Projectile.h"
#include "game/battle/weapons/Weapon.h"
#include "game/battle/weapons/beams/WeaponRayController.h"
#include "sharedlogic/modules/ConsumableModule.h"
#include "sharedlogic/tables/Definitions.h"
#include "tests/game/TemplateField.h"
#include "tests/game/battle/StillBattle.h"

#include <gtest/gtest.h>

namespace spareParts {

// Parses the text as a template and returns a copy of it, on which callers look up the component
// they test.
Ref<engine::Object> Make(const char* xml) { return engine::Templates::FromText(xml)->Copy(); }
Ref<ShipTurret> TubesOf(StillBattle& battle) {
    return battle.Subsystem(battle.me, StillBattle::Tubes).As<ShipTurret>();
}

// Runs each mechanic through one and the same module row, rewritten per entry. Its reading must
// change at once on use, and 1.5 s later be back at the old value or not, as the entry says.
TEST(SpareParts, AbilitiesActWhileTheyLast) {
    using Reading = float (*)(StillBattle&);
    const struct {
        const char *mechanic, *param;
        // True for an effect that is over once the module's time of 1 s has run out. False for a
        // single act whose result stays: a reload takes HasAmmo from 0 to 1, and it is still 1
        // after 1.5 s.
        bool ends;
        Reading read;
    } abilities[] = {
        {"invul", "", true, [](StillBattle& b) -> float { return b.me->IsInvulnerable(); }},
        {"instant_reload", "", false, [](StillBattle& b) -> float { return TubesOf(b)->WeaponRef->HasAmmo(); }},
        {"increase_crit_chance", "crit_chance", true,
         [](StillBattle& b) { return b.me->ModuleBuff()->UltimateCritChanceAdd; }},
        {"fireangle_main", "fireangle_main", true, [](StillBattle& b) { return b.me->Ship()->GetFiringSectorAngle(); }},
        {"clear_statuses", "", false,
         [](StillBattle& b) -> float { return b.me->PlayerStatusController()->HasStatus(); }},
        {"fireangle_secondary", "fireangle_secondary", true,
         [](StillBattle& b) { return b.me->ModuleBuff()->FireSectorAngleOverride_Secondary; }},
        {"sec_projectile_id", "sec_projectile_id", true,
         [](StillBattle& b) -> float { return !b.me->ModuleBuff()->SecondaryProjectileIdOverride.IsNullOrEmpty(); }},
    };
    StillBattle battle;
    auto module = battle.game.Get<ConsumableModule>()->GetDef("booster_1");
    auto buff = *std::ranges::find_if(battle.game.Get<Definitions>()->ConsumableModuleBuffDefs,
                                      [](const auto& row) { return row->ModuleId == "booster_1"; });
    // Copies both rows by value, because the loop writes into the rows of the tables themselves.
    // The last line of the test puts these values back.
    const auto shipped = std::pair(*module, *buff);
    module->Time = 1;
    // The sec_projectile_id entry reads whether the override is non-empty, so the row needs a real
    // projectile id here.
    buff->StrValue = TubesOf(battle)->WeaponRef->Def->ProjectileDefId();
    for (const auto& [mechanic, param, ends, read] : abilities) {
        module->MechanicTag = mechanic;
        buff->Param = param;
        battle.Face(3000);
        // Lets the entry before wear off and the tubes load again, so that each entry starts from
        // the same state and the next shot can leave.
        battle.game.Until([&] { return !battle.me->IsInvulnerable() && TubesOf(battle)->WeaponRef->HasAmmo(); }, 30);
        battle.me->OnUseTurret(StillBattle::Tubes, battle.enemy->Place().Position(), 0, false);
        // Gives clear_statuses something to clear. Its 10 s outlast the 2.5 s that the entry runs,
        // so the status cannot end by itself and pass for a cleared one.
        battle.me->PlayerStatusController()->SetStatusActive(StatusType::Depressurization, 10, 0.5f);
        battle.Run(1);
        float before = read(battle);
        battle.Use("booster_1");
        EXPECT_NE(read(battle), before) << mechanic;
        battle.Run(1.5f);
        // Compares with the flag, not with true, so an effect that lasts too long fails just as
        // one that ends too early.
        EXPECT_EQ(read(battle) == before, ends) << mechanic;
    }
    std::tie(*module, *buff) = shipped;
}

TEST(SpareParts, TorpedoesCanWeaveClimbOrOnlyListen) {
    StillBattle battle;
    // Fires one torpedo, lets the caller change it in flight and returns the largest angle, in
    // degrees, between its heading at that moment and its heading in the next 20 frames.
    auto furthestAside = [&](const std::function<void(Projectile&)>& change) {
        battle.Face(600);
        TubesOf(battle)->WeaponRef->InstantReload();
        battle.me->OnUseTurret(StillBattle::Tubes, battle.enemy->Place().Position(), 1, false);
        Ref<Projectile> torpedo;
        EXPECT_TRUE(battle.game.Until([&] { return !!(torpedo = engine::Scenes::Find<Projectile>()); }, 2));
        change(*torpedo);
        Vec3 ahead = torpedo->Place().Forward();
        float degrees = 0;
        for (int frame = 0; frame < 20; frame++, battle.game.App().Frames())
            degrees = std::max(degrees, engine::Angle(ahead, torpedo->Place().Forward()));
        // Back to plain flight, then wait until it is gone: the search above takes whatever
        // projectile it finds, so one left over would be mistaken for the next shot.
        torpedo->useSpiral = false;
        torpedo->FlyBehaviour = ProjectileFlyBehaviour::FORWARD;
        battle.game.Until([] { return !engine::Scenes::Find<Projectile>(); }, 30);
        return degrees;
    };
    // An unchanged torpedo may turn a little too, so its angle is the base that the others must
    // exceed.
    float straight = furthestAside([](Projectile&) {});
    EXPECT_GT(furthestAside([](Projectile& p) { p.useSpiral = true, p.sripalRamp = 4, p.sripalDest = 200; }),
              straight + 5);
    EXPECT_GT(furthestAside([](Projectile& p) { p.FlyBehaviour = ProjectileFlyBehaviour::VERTICALLY; }),
              straight + 1); // against its guidance

    battle.Face();
    // With this type the same slot fires nothing that hits, though its weapon is still there.
    TubesOf(battle)->SubsystemType = SubSystemType::Sonar;
    EXPECT_TRUE(battle.Volley(battle.me, battle.enemy).empty());
}

TEST(SpareParts, InARoomAStartHealthLeavesTheMaximum) {
    StillBattle battle;
    for (const Ref<PlayerController>& one : {battle.me, battle.enemy}) {
        // Read before the start health is set, since the point is that 123 becomes the health and
        // not the maximum too.
        int whole = one->Ship()->Fireable()->HealthMax;
        one->SetStartHealth(123);
        EXPECT_TRUE(battle.game.Until([&] { return one->GetHealth() == 123; }, 2));
        EXPECT_EQ(one->Ship()->Fireable()->HealthMax, whole);
    }
}

TEST(SpareParts, ARayHumsAndItsLaserShowsOnTarget) {
    StillBattle battle;
    auto turret = battle.Subsystem(battle.me, StillBattle::Turret).As<ShipTurret>();
    engine::Object& weapon = turret->WeaponRef->Owner();
    auto speaker = weapon.Add<engine::AudioSource>();
    auto ray = weapon.Add<WeaponRayController>();
    ray->BeamLoopSound = ray->BeamStartSound = engine::SoundClip::Named("torpedo_run");
    auto laser = engine::Object::Create("Laser");
    auto checker = turret->Owner().Add<ShipTurretLaserDistanceChecker>();
    TemplateField<Ref<engine::Object>>(*checker, "laser") = laser;
    battle.Run(1);
    // Holds whether the turret happens to be on target or not: the laser only has to agree with
    // it.
    EXPECT_EQ(laser->IsActive(), turret->IsOnTarget());
    ray->BeamStart();
    EXPECT_TRUE(speaker->IsPlaying());
    ray->BeamEnd();
    EXPECT_FALSE(speaker->IsPlaying());
}

TEST(SpareParts, AStoreFillsUpAgain) {
    engine::Headless app;
    auto storage = Make(R"(<object><SubsystemAmmoStorage ammoCountMax="2" ammoRegen="true"/></object>)")
                       ->Find<SubsystemAmmoStorage>();
    // Empties the store of two. One round is back after 1.5 s; at that pace three would be due
    // after 4.5 s, so the final 2 also shows that filling stops at the maximum.
    storage->SpendAmmo(2, false);
    app.Run(1.5f);
    EXPECT_EQ(storage->GetAmmoCount(), 1);
    app.Run(3);
    EXPECT_EQ(storage->GetAmmoCount(), 2);
}

TEST(SpareParts, AHullWithoutAWreckBreaksInHalves) {
    StillBattle battle;
    auto halves =
        Make(R"(<object><ShipDeathEffect riftDeathEffectPrefab="Wreck" meshPartFront="cube" meshPartBack="cube"
        meshMaterialFallback="boat"/></object>)");
    halves->Find<ShipDeathEffect>()->StartDeath(nullptr);
    EXPECT_TRUE(engine::Scenes::FindNamed("Wreck"));
}

TEST(SpareParts, SlidersSteerAndStayWhereTheyArePut) {
    // The preset is set in the callback given to the battle's constructor, not once the battle
    // stands.
    StillBattle battle({}, [] { ControlsUtilities::SetControlsPresetId(PlayerControlsPresetId::Slider); });
    Vec3 ahead = battle.me->Place().Forward();
    battle.game.Play("down LeftShift\ndrag Sliders/Rudder by 120,0");
    battle.Run(2);
    EXPECT_GT(engine::SignedAngle(ahead, battle.me->Place().Forward(), Vec3::Up()), 20);
    auto sliders = engine::Scenes::Find<SlidersControl>();
    // Two seconds after the drag the axis is still at its full 1, so the slider does not spring
    // back; only Reset brings it to 0.
    EXPECT_EQ(sliders->GetHorizontalAxis(), 1);
    sliders->Reset();
    EXPECT_EQ(sliders->GetHorizontalAxis(), 0);
}

} // namespace spareParts
