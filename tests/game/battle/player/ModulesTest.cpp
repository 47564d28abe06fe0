// Every module, special ability, emblem and status of the shipped tables, by what it does in a real battle.
#include "engine/core/Time.h"
#include "engine/physics/Body.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/match/GameModeBase.h"
#include "game/battle/player/ConsumableModuleBuff.h"
#include "game/battle/player/PlayerStatusController.h"
#include "game/battle/sonar/RadialSonarSoundSource.h"
#include "game/battle/subsystems/ShipTurret.h"
#include "game/battle/targeting/GuidedWeaponAimingSystem.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/weapons/Weapon.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/BattleResultsModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/tables/Definitions.h"
#include "tests/game/battle/StillBattle.h"

#include <gtest/gtest.h>

namespace modulesTest {

// A figure of the battle, taken after `use` has switched the module on, or has done nothing.
using Use = const std::function<void()>&;
using Measure = float (*)(StillBattle& battle, Use use);

Weapon& Tubes(StillBattle& battle) { return *battle.Subsystem(battle.me, 0).As<ShipTurret>()->WeaponRef; }

// Returns the value of the first hit that is not critical, since a critical one would hide a
// module's effect. The result is 0 when neither volley gives such a hit.
float PlainHit(StillBattle& battle, const Ref<PlayerController>& shooter, const Ref<PlayerController>& target,
               Use use) {
    use();
    for (int volleys = 0; volleys < 2; volleys++) { // both torpedoes of one may be critical
        // Without this the second volley would have to wait for the tubes.
        battle.Subsystem(shooter, 0).As<ShipTurret>()->WeaponRef->InstantReload();
        for (const ProjectileDamage& hit : battle.Volley(shooter, target))
            if (!hit.IsCritical) return hit.Value;
    }
    return 0;
}
float DamageDealt(StillBattle& battle, Use use) { return PlainHit(battle, battle.me, battle.enemy, use); }
// The enemy shoots here, but `use` still acts on the player's vessel, so this measures protection.
float DamageTaken(StillBattle& battle, Use use) { return PlainHit(battle, battle.enemy, battle.me, use); }

float HullAfterRepair(StillBattle& battle, Use use) {
    // Half the hull goes first, to leave room for the repair. Without a module the result is about
    // 0.5; a repair worth 0.15 should give 0.65.
    battle.Hit(battle.enemy, battle.me, 0.5f);
    use();
    battle.Run(6);
    return battle.me->GetHealthProcent();
}

float Speed(StillBattle& battle, Use use) {
    battle.Face(-200);
    // The module is on before the thruster opens, so the 3 seconds of acceleration run under its
    // effect.
    use();
    battle.me->Movement()->SetThrusterValue(1);
    battle.Run(3);
    return battle.me->Rigidbody()->Velocity().Length();
}

float Noise(StillBattle& battle, Use use) {
    use();
    battle.me->Movement()->SetThrusterValue(1);
    battle.Run(0.5f);
    return battle.me->Find<RadialSonarSoundSource>()->GetIntencity();
}

float ReloadSeconds(StillBattle& battle, Use use) {
    battle.Face(3000);
    Tubes(battle).InstantReload();
    // Used before the shot, so that the effect already holds when the reload begins.
    use();
    battle.me->OnUseTurret(StillBattle::Tubes, battle.enemy->Place().Position(), 0, false);
    battle.game.Until([&] { return !Tubes(battle).HasAmmoForShot(); }, 5);
    // The clock starts once the tubes are empty rather than at the order to fire, which keeps the
    // length of the burst out of the figure.
    float emptiedAt = engine::Time::Game;
    battle.game.Until([&] { return Tubes(battle).HasAmmo(); }, 30);
    return engine::Time::Game - emptiedAt;
}

float HitsBeyondRange(StillBattle& battle, Use use) {
    // The distance is taken before the module is used, so the target stands a fifth beyond the
    // plain range. The figure is 0 for no hit and 1 for a hit, as Opposite expects.
    battle.Face(Tubes(battle).GetWeaponAttackDistanceMax() * 1.2f);
    Tubes(battle).InstantReload();
    use();
    return battle.Volley(battle.me, battle.enemy).empty() ? 0 : 1;
}

float SetsOnFire(StillBattle& battle, Use use) {
    // Setting on fire is a matter of chance, so there are five tries, and the module is used again
    // for each.
    for (int volleys = 0; volleys < 5; volleys++) {
        battle.Face();
        Tubes(battle).InstantReload();
        use();
        battle.Volley(battle.me, battle.enemy);
        // Read after the volley, so that the torpedoes' own damage does not count and a further
        // loss within 1.1 seconds must come from burning.
        int health = battle.enemy->GetHealth();
        battle.Run(1.1f);
        if (battle.enemy->GetHealth() < health) return 1;
    }
    return 0;
}

// 1 while the status does its harm.
template <StatusType Status> float Suffers(StillBattle& battle, Use use) {
    PlayerController& me = *battle.me;
    // An attempt may fail, so it is repeated until the status is active. The module comes after
    // that and has to cure the status, not prevent it.
    while (!me.PlayerStatusController()->IsActive(Status))
        me.PlayerStatusController()->TryApplyStatus(String(EnumText(Status)), 8, 1, 0.1f, battle.enemy);
    use();
    me.Movement()->SetThrusterValue(1);
    battle.Run(1.2f);
    switch (Status) {
    case StatusType::Fire: return me.GetHealthProcent() < 0.95f;
    case StatusType::Depressurization: return me.GetAimingSystem()->AimingSpeedScale < 1;
    // For the turbine the harm is standing almost still with the thruster fully open.
    default: return me.Rigidbody()->Velocity().Length() < 1;
    }
}

// Ties a name in the shipped tables to a way of measuring it and to the figure that should come
// out. The same measure runs with and without the module, and `expected` derives the second figure
// from the first.
struct Effect {
    const char* name; // an ability's mechanic, or an emblem's parameter
    Measure measure;
    float (*expected)(float without, float value); // `value`: of its row in the table of buffs
};
float TimesValue(float without, float value) { return without * value; }
// The value is a signed share: 0.2 turns 10 into 12, and -0.2 turns it into 8.
float TimesOnePlusValue(float without, float value) { return without * (1 + value); }
// For measures that give 0 or 1: the module must turn one into the other.
float Opposite(float without, float) { return 1 - without; }

// A mechanic found in the tables but absent here makes NoneIsLeftOutAbove fail, so a new one needs
// its row.
const Effect Abilities[] = {
    {"repair", HullAfterRepair, [](float without, float value) { return without + value; }},
    {"fire", Suffers<StatusType::Fire>, Opposite},
    {"sealant", Suffers<StatusType::Depressurization>, Opposite},
    {"engine", Suffers<StatusType::TurbineMalfunction>, Opposite},
    {"speed_up", Speed, TimesOnePlusValue},
    {"noise_reduction", Noise, TimesValue},
    {"reload_time", ReloadSeconds, TimesOnePlusValue},
    {"armor", DamageTaken, TimesOnePlusValue},
    {"firerange", HitsBeyondRange, Opposite},
    {"increase_status_chance", SetsOnFire, Opposite},
    {"increase_damage", DamageDealt, TimesOnePlusValue},
};

// The match is left at once, and the multiplier is read from the newest stored result. The
// template argument picks which multiplier.
template <float S::BattleResult::*Multiplier> float InResult(StillBattle& battle, Use) {
    battle.game.Get<GameModeBase>()->ExitMatch(true, false);
    return *battle.game.Get<BattleResultsModule>()->Results().Last().*Multiplier;
}

const Effect Emblems[] = {
    {"damage_main", DamageDealt, TimesValue},
    {"hp_max", [](StillBattle& battle, Use) { return static_cast<float>(battle.me->GetHealth()); }, TimesValue},
    {"reload_main", ReloadSeconds, [](float without, float value) { return without / value; }},
    {"xp", InResult<&S::BattleResult::XpMultiplier>, TimesValue},
    {"soft", InResult<&S::BattleResult::MoneyMultiplier>, TimesValue},
    {"points", InResult<&S::BattleResult::TrophyMultiplier>, TimesValue},
};

// One row of the module table joined with its row of buffs. Abilities are looked up by `mechanic`
// and emblems by `parameter`.
struct Module {
    String id, mechanic, parameter;
    float value = 0, seconds = 0;
    bool isEmblem = false;
};

// Special torpedoes are tested with the weapons.
std::vector<Module> ShippedModules() {
    using enum S::ConsumableModuleType;
    // Callers have a game running before they ask for the tables.
    Service<Definitions> tables;
    std::vector<Module> modules;
    for (const auto& def : tables->ConsumableModuleDefs) {
        if (def->Type != Active && def->Type != Ultimate && def->Type != Emblem) continue;
        // A module without a row of buffs keeps an empty parameter and the value 0.
        auto buff = tables->ConsumableModuleBuffDefs.Find([&](const auto& row) { return row->ModuleId == def->Id; });
        modules.push_back({def->Id, def->MechanicTag, buff ? buff->Param : "", buff ? buff->Value : 0, def->Time,
                           def->Type == Emblem});
    }
    return modules;
}

void ExpectEffect(const Effect& effect, const Module& module, float without, float with) {
    // The tolerance is a quarter of the expected change: from 100 with a value of 0.2, the result
    // must lie within 5 of 120. If no change is expected the test fails, as the two figures must
    // also differ.
    float expected = effect.expected(without, module.value);
    EXPECT_NEAR(with, expected, std::abs(expected - without) / 4) << module.id.Std() << ", without it " << without;
    EXPECT_NE(with, without) << module.id.Std();
}

class Ability : public testing::TestWithParam<Effect> {};
class Emblem : public testing::TestWithParam<Effect> {};
// The test framework builds test names from this, so an effect's name must be unique in its table
// and hold just letters, digits and underscores.
auto NameOfEffect = [](const auto& test) { return std::string(test.param.name); };
void PrintTo(const Effect& effect, std::ostream* out) { *out << effect.name; }

// One battle serves the whole test: a measurement without a module, one for each shipped module of
// this mechanic, and a last one without.
TEST_P(Ability, HasItsEffectAndEnds) {
    StillBattle battle;
    auto measure = [&](Use use) {
        battle.Face();
        return GetParam().measure(battle, use);
    };
    float without = measure([] {});
    for (const Module& module : ShippedModules()) {
        if (module.mechanic != GetParam().name) continue;
        ExpectEffect(GetParam(), module, without, measure([&] { battle.Use(module.id); }));
        // Lets the module run out before the next one is measured, or its effect would add to that
        // figure.
        battle.Face(3000);
        battle.Run(module.seconds);
    }
    // The figure must return to within 2 percent of the first, which shows that nothing lingers.
    // For a measure that began at 0 the match must be exact.
    EXPECT_NEAR(measure([] {}), without, without / 50);
}
INSTANTIATE_TEST_SUITE_P(Battle, Ability, testing::ValuesIn(Abilities), NameOfEffect);

// Emblems are equipped before the battle starts, so each measurement builds a battle of its own.
TEST_P(Emblem, HasItsEffect) {
    std::vector<Module> modules;
    auto measure = [&](const String& emblem) {
        StillBattle battle({}, [&] {
            // The tables are read inside the set-up step, while the game is there. `modules` is
            // therefore empty until the first call of `measure`.
            modules = ShippedModules();
            if (emblem.IsNull()) return;
            SharedLogicCommand::ConsumableModule::AddModule(emblem, 1);
            SharedLogicCommand::ConsumableModule::EquipModule(
                Service<RuzivevedoModule>()->GetActiveSubmarine()->SerialId, emblem, 0);
        });
        return GetParam().measure(battle, [] {});
    };
    float without = measure(nullptr);
    // Loops over a copy, because each call of `measure` assigns `modules` anew and would
    // invalidate the iteration and the `module` reference.
    for (const Module& module : std::vector(modules))
        if (module.isEmblem && module.parameter == GetParam().name)
            ExpectEffect(GetParam(), module, without, measure(module.id));
}
INSTANTIATE_TEST_SUITE_P(Battle, Emblem, testing::ValuesIn(Emblems), NameOfEffect);

TEST(BattleModules, NoneIsLeftOutAbove) {
    SteppedGame game;
    for (const Module& module : ShippedModules()) {
        // The two tables differ in length and hence in type; the span gives them a common one.
        std::span<const Effect> effects = module.isEmblem ? std::span<const Effect>(Emblems) : Abilities;
        const String& name = module.isEmblem ? module.parameter : module.mechanic;
        EXPECT_TRUE(std::ranges::any_of(effects, [&](const Effect& one) { return name == one.name; }))
            << module.id.Std();
    }
}

TEST(BattleModules, TwoRepairsOnOneHullEachGiveTheirOwn) {
    StillBattle battle;
    std::vector<Module> modules = ShippedModules();
    const Module& repair = *std::ranges::find(modules, String("repair"), &Module::mechanic);
    // Leaves a tenth of the hull, so both repairs fit without reaching the full hull, where a loss
    // would go unseen.
    battle.Hit(battle.enemy, battle.me, 0.9f);
    float before = battle.me->GetHealthProcent();
    for (int16_t slot : {int16_t{8}, StillBattle::SpareSlot}) {
        battle.Use(repair.id, slot);
        // If a repair lasts T, the first runs from 0 to T and the second from T/2 to 3T/2. The
        // last run ends at 2T, when both are over.
        battle.Run(repair.seconds / 2); // the second begins while the first still runs, and outlasts it
    }
    battle.Run(repair.seconds);
    EXPECT_NEAR(battle.me->GetHealthProcent(), before + 2 * repair.value, 0.01f);
}

TEST(BattleModules, OfABoosterAndTheUltimateTheStrongerHoldsWhileItRuns) {
    for (bool boosterFirst : {true, false}) {
        StillBattle battle;
        auto speed = [&] { return battle.me->ModuleBuff()->UltimateSpeedMultipler; };
        battle.Use(boosterFirst ? "booster_1" : "ult_speed", 8);
        // The second module starts at 6 seconds, and the stronger 0.4 must hold at once in either
        // order. At 13 seconds the first is over: the ultimate leaves 0.4, the booster 0.2. At 19
        // seconds nothing is left. These figures rest on both lasting between 7 and 13 seconds.
        battle.Run(6);
        battle.Use(boosterFirst ? "ult_speed" : "booster_1");
        EXPECT_FLOAT_EQ(speed(), 0.4f);
        battle.Run(7); // one of them has ended
        EXPECT_FLOAT_EQ(speed(), boosterFirst ? 0.4f : 0.2f);
        battle.Run(6);
        EXPECT_EQ(speed(), 0);
    }
}

TEST(BattleModules, InvulnerabilityKeepsOffHitsAndStatuses) {
    StillBattle battle;
    PlayerStatusController& statuses = *battle.me->PlayerStatusController();
    statuses.SetInvulStatus(20);
    battle.Volley(battle.enemy, battle.me);
    statuses.TryApplyStatus("Fire", 8, 1, 0.1f, battle.enemy);
    // Long enough for a fire to have cost some hull, had it been applied.
    battle.Run(2);
    EXPECT_FLOAT_EQ(battle.me->GetHealthProcent(), 1);

    ASSERT_TRUE(battle.game.Until([&] { return !battle.me->IsInvulnerable(); }, 20));
    // The same volley does hit once the protection is over, so the full hull above was not due to
    // torpedoes that missed.
    EXPECT_FALSE(battle.Volley(battle.enemy, battle.me).empty());
}

} // namespace modulesTest
