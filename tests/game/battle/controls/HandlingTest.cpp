#include "battlerules/BotTables.h"
#include "engine/core/Frame.h"
#include "engine/core/Scenes.h"
#include "engine/core/Time.h"
#include "engine/input/InputFeed.h"
#include "engine/maths/Maths.h"
#include "engine/physics/Body.h"
#include "engine/templates/Templates.h"
#include "game/battle/bots/BotBehaviourHolder.h"
#include "game/battle/bots/BotTargetSelectBehaviourBasic.h"
#include "game/battle/controls/ControlsUtilities.h"
#include "game/battle/controls/NetworkRigidbody.h"
#include "game/battle/controls/PlayerInput.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/controls/SimpleJoystick.h"
#include "game/battle/hud/ship/UIPlayerShipHud.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/subsystems/ShipTurret.h"
#include "game/battle/targeting/GuidedWeaponAimingSystem.h"
#include "game/battle/targeting/PlayerTargetableSearcher.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/weapons/Weapon.h"
#include "game/core/PlayerPrefsExtended.h"
#include "sharedlogic/tables/Definitions.h"
#include "tests/game/battle/StillBattle.h"

#include <gtest/gtest.h>

namespace {

// Sails the player's boat with the keys, at one frame rate.
struct SeaTrial {
    StillBattle& battle;
    int rate;

    engine::Body& Boat() const { return *battle.me->Rigidbody(); }
    float Speed() const { return Dot(Boat().Velocity(), Boat().Place().Forward()); }
    void Run(float seconds) const {
        for (long frames = std::lround(seconds * static_cast<float>(rate)); frames > 0; frames--)
            engine::Frame::Run(1.0 / rate);
    }
    void Hold(engine::Key key, float seconds) const {
        engine::InputFeed::Key(key, true);
        Run(seconds);
        engine::InputFeed::Key(key, false); // counts from the next frame
    }
    void Throttle(int steps) const {
        for (int i = 0; i < std::abs(steps); i++) {
            Hold(steps > 0 ? engine::Key::W : engine::Key::S, 0.04f);
            Run(0.04f);
        }
    }
    void Begin(int throttle, float seconds) const {
        battle.Face(-2000);
        Boat().Teleport({5000, -600, 0});
        Throttle(throttle);
        Run(seconds);
    }
    float WayToStop(int throttleSteps) const {
        Begin(2, 10);
        Vec3 from = Boat().Place().Position();
        battle.me->Movement()->AddThrusterValue(0.5f * static_cast<float>(throttleSteps));
        for (int i = 0; i < 400 && Speed() > 0.3f; i++) Run(0.04f);
        return Distance(from, Boat().Place().Position());
    }
};

void BeginDuel(StillBattle& battle) {
    battle.Face(500);
    GuidedWeaponAimingSystem::AuxAutoFireEnabled = true;
    battle.enemy->Owner().SetName("Foe");
    battle.game.Play("look at Foe\nkey W");
}

// A captain who closes at half speed, holds the lock and fires whenever the tubes are ready. Gives the volleys.
int FightDuel(StillBattle& battle) {
    int volleys = 0;
    auto isDecided = [&] { return battle.enemy->IsDead() || battle.me->IsDead(); };
    for (float end = engine::Time::Game + 60; !isDecided() && engine::Time::Game < end; battle.Run(0.1f)) {
        if (battle.me->GetHud()->TargetLocked && battle.Subsystem(battle.me, StillBattle::Tubes)->IsReadyToUse()) {
            battle.game.Play("key MouseLeft");
            volleys++;
        }
    }
    return volleys;
}

// The enemy comes back in a plain boat of this kind, hesitates like the preset, and aims as against a player's level.
void ArmFoe(StillBattle& battle, const char* boat, const char* presetId, int playerLevel) {
    PlayerController& foe = *battle.enemy;
    const S::BotPresetDef& model = *battle.game.Get<Definitions>()->BotPresetDefsDict.At(presetId);
    foe.SetBotPreset(New<S::BotPresetDef>({.minPerWeaponAttackDelay = model.minPerWeaponAttackDelay,
                                           .maxPerWeaponAttackDelay = model.maxPerWeaponAttackDelay}));
    rooms::Room& room = *MultiplayerUtilities::CurrentRoom();
    BotTables bots(room.Properties());
    bots.Add(foe.ViewId(), {.ship = boat, .scores = *MultiplayerUtilities::GetBotPlayerScores(foe.ViewId())});
    room.SetProperties(bots.Changes());
    battle.Hit(battle.me, battle.enemy, 2);
    if (!battle.game.Until([&] { return !foe.IsDead() && foe.IsInvulnerable(); }, 30)) throw Error("it stays sunk");
    battle.Calm(battle.enemy);

    auto holder = engine::Assets::Data<BotBehaviourHolder>("BotBehaviourHolder");
    foe.TargetableSearcher()->BotTargetSelectBehaviour().As<BotTargetSelectBehaviourBasic>()->AimingAccuracyRadius =
        holder->GetTargetSelectBehaviour(playerLevel).As<BotTargetSelectBehaviourBasic>()->AimingAccuracyRadius;
}

} // namespace

TEST(Handling, LightAndHeavyBoatsSailAsDesignedAt30And60Frames) {
    struct Figures {
        const char* boat;
        float top, secondsToTop, coasting, braking, turning, circle, diving, divingAhead;
    };
    for (Figures wanted :
         {Figures{"east_t1_1", 27, 3, 31, 15, 25, 112, 11, 18}, Figures{"east_t1_2", 21, 4.6f, 39, 19, 21, 100, 9, 15},
          Figures{"east_t3_1", 28, 3, 33, 16, 25, 112, 11.5f, 19},
          Figures{"east_t3_2", 22, 4.6f, 41, 19, 21, 100, 9, 15}, Figures{"west_t6_1", 33, 3, 38, 18, 30, 105, 14, 23},
          Figures{"east_t6_2", 23, 4.6f, 43, 20, 21, 108, 10, 16}}) {
        StillBattle battle({.boat = wanted.boat});
        for (int rate : {30, 60}) {
            SeaTrial trial{battle, rate};
            auto check = [&](const char* what, float found, float designed) {
                RecordProperty(fmt::format("{}_{}_{}", wanted.boat, rate, what), fmt::format("{:.1f}", found));
                EXPECT_NEAR(found, designed, designed * 0.12f) << what << " of " << wanted.boat << " at " << rate;
            };
            trial.Begin(2, wanted.secondsToTop);
            check("nine_tenths", trial.Speed(), 0.9f * wanted.top);
            trial.Run(8);
            check("top", trial.Speed(), wanted.top);

            trial.Hold(engine::Key::D, 1);
            EXPECT_GT(trial.Boat().AngularVelocity().y * Degrees, 0.8f * wanted.turning);
            trial.Hold(engine::Key::D, 8);
            check("turning", trial.Boat().AngularVelocity().y * Degrees, wanted.turning);
            check("circle", 2 * trial.Boat().Velocity().Length() / trial.Boat().AngularVelocity().y, wanted.circle);
            trial.Run(0.5f);
            EXPECT_LT(trial.Boat().AngularVelocity().y * Degrees, 0.5f); // it does not swing on

            check("coasting", trial.WayToStop(-2), wanted.coasting);
            check("braking", trial.WayToStop(-3), wanted.braking);
            trial.Begin(0, 0);
            trial.Hold(engine::Key::C, 8);
            check("diving", -trial.Boat().Velocity().y, wanted.diving);
            trial.Begin(2, 0);
            trial.Hold(engine::Key::C, 10);
            check("diving_ahead", -trial.Boat().Velocity().y, wanted.divingAhead);
            check("nose_down", trial.Boat().Place().Euler().x, 16);
            trial.Run(3);
            EXPECT_LT(engine::Angle(trial.Boat().Place().Up(), Vec3::Up()), 1);
        }
    }
}

// Against a still boat with a hull like the captain's own.
TEST(Handling, ADuelTakesAboutFourVolleys) {
    const char* boats[] = {"east_t1_1", "west_t1_2", "west_t3_1", "east_t3_2", "west_t6_1", "east_t6_2"};
    float meanSeconds = 0, meanShare = 0;
    for (const char* boat : boats) {
        StillBattle battle({.boat = boat});
        battle.enemy->Ship()->Fireable()->HealthMax = battle.me->GetHealth();
        BeginDuel(battle);

        float began = engine::Time::Game, byTurret = 0;
        int16_t turret = battle.Subsystem(battle.me, StillBattle::Turret).As<ShipTurret>()->WeaponRef->UId;
        int listener = FireableBase::ShipDamage.Subscribe([&](Ref<PlayerController>, const DamageBase& hit) {
            if (hit.TypeOfDamage == DamageType::Projectile &&
                static_cast<const ProjectileDamage&>(hit).WeaponIndex == turret)
                byTurret += hit.Value;
        });
        int volleys = FightDuel(battle);
        FireableBase::ShipDamage.Unsubscribe(listener);
        float seconds = engine::Time::Game - began, share = byTurret / battle.me->GetTotalDamageDealt();
        RecordProperty(boat, fmt::format("{:.0f} s, {} volleys, turret {:.2f}", seconds, volleys, share));
        EXPECT_TRUE(battle.enemy->IsDead()) << boat;
        meanSeconds += seconds / std::size(boats);
        meanShare += share / std::size(boats);
    }
    EXPECT_NEAR(meanSeconds, 31, 6);
    EXPECT_NEAR(meanShare, 0.4f, 0.1f);
}

// Both sail the same boat, without upgrades or modules. The bot lies bow on, as bots do in a fight.
TEST(Handling, ACaptainBeatsBetterBotsWithLessHullLeft) {
    const char* boats[] = {"east_t1_1", "east_t3_2", "west_t6_1"};
    const struct {
        const char* preset;
        int playerLevel;
        float hullLeft;
    } foes[] = {{"bot_01", 1, 0.6f}, {"bot_09", 10, 0.4f}, {"bot_12", 20, 0.3f}};
    float againstWorse = 1;
    for (const auto& foe : foes) {
        float meanHull = 0;
        for (const char* boat : boats) {
            StillBattle battle({.boat = boat});
            ArmFoe(battle, boat, foe.preset, foe.playerLevel);
            BeginDuel(battle);
            battle.enemy->TargetableSearcher()->SetEnabled(true);
            FightDuel(battle);
            meanHull += battle.me->GetHealthProcent() / std::size(boats);
        }
        RecordProperty(foe.preset, fmt::format("{:.2f}", meanHull));
        EXPECT_NEAR(meanHull, foe.hullLeft, 0.15f) << foe.preset;
        EXPECT_LT(meanHull, std::exchange(againstWorse, meanHull)) << foe.preset;
    }
}

TEST(Handling, ThrottleDeadEnginesAndTheSurface) {
    StillBattle battle;
    SeaTrial trial{battle, 30};
    PlayerMovement& movement = *battle.me->Movement();
    for (auto [steps, gear] : {std::pair{3, 3}, {-1, 2}, {-4, 0}, {1, 1}}) {
        trial.Throttle(steps);
        EXPECT_EQ(movement.GetCurrentTransmissionIndex(), gear);
    }
    movement.SetBoost(2);
    trial.Throttle(-1);
    EXPECT_EQ(movement.GetNormalizedShipSpeed(), 1);
    movement.SetBoost(1);

    trial.Begin(0, 0);
    movement.SetActive(false);
    trial.Throttle(2);
    trial.Hold(engine::Key::A, 2);
    EXPECT_EQ(movement.GetSpeed(), 0);
    EXPECT_LT(movement.GetNormalizedTorqueSpeed(), -1);
    movement.SetActive(true);

    battle.Face();
    trial.Boat().Teleport({1500, -60, 1500});
    trial.Hold(engine::Key::Space, 15);
    EXPECT_NEAR(trial.Boat().Place().Position().y, -28, 10);
}

TEST(Handling, ACopyJumpsAfterATeleportAndThenTrailsItsOwner) {
    StillBattle battle;
    auto copy =
        engine::Templates::FromText(R"(<object name="Copy"><NetworkView/><Body kinematic="true" interpolate="true"/>
        <NetworkRigidbody criticalMovementMagnitude="20" movementInterpolateSpeed="80" criticalAngle="10"
                          rotationInterpolateSpeed="50"/></object>)")
            ->Copy();
    Ref<NetworkRigidbody> follower = copy->Find<NetworkRigidbody>(), owner = battle.me->Find<NetworkRigidbody>();
    auto send = [&] {
        rooms::StreamWriter state;
        owner->WriteState(state);
        state.EndSegment();
        MessagePack::Writer bytes;
        state.WriteTo(bytes);
        rooms::StreamReader reader{MessagePack::Reader(bytes.Written())};
        reader.NextSegment();
        follower->ReadState(reader);
    };
    battle.Run(1);
    owner->Teleport();
    for (int update = 1; update <= 7; update++) {
        copy->Place().SetPosition({});
        send();
        EXPECT_EQ(copy->Place().Position() == battle.me->Place().Position(), update <= 6) << update;
    }

    copy->Place().SetPosition(battle.me->Place().Position());
    battle.game.Play("key W\nkey W\ndown D");
    for (int update = 0; update < 80; update++) {
        send();
        battle.Run(0.1f);
    }
    EXPECT_NEAR(Distance(copy->Place().Position(), battle.me->Place().Position()), 7, 2);
    EXPECT_NEAR(engine::Angle(copy->Place().Rotation(), battle.me->Place().Rotation()), 5, 2);
}

TEST(ControlSettings, ANewPlayerGetsTheJoystickAndChoicesSurviveARestart) {
    SteppedGame game({.groupB = true});
    EXPECT_EQ(ControlsUtilities::ControlsPresetId(), PlayerControlsPresetId::Joystick);
    EXPECT_EQ(ControlsUtilities::CamPresetId(), CamPresetId::B);
    EXPECT_TRUE(ControlsUtilities::AutoAim());
    ControlsUtilities::SetSensitivity(1.5f);
    ControlsUtilities::SetAimButtonPresetId(AimButtonPresetId::Left);
    PlayerPrefsExtended::SetInt("AUTO_AIM_SETTINGS", 2);
    game.Restart();
    EXPECT_EQ(ControlsUtilities::Sensitivity(), 1.5f);
    EXPECT_EQ(ControlsUtilities::AimButtonPresetId(), AimButtonPresetId::Left);
    EXPECT_FALSE(ControlsUtilities::AutoAim());
}
