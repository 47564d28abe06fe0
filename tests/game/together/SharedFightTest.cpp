// What one player does in a battle, as another one's game shows it. Two whole games, of which the first is the master.
#include "engine/core/Frame.h"
#include "engine/physics/Body.h"
#include "game/battle/controls/PlayerInput.h"
#include "game/battle/hud/scores/MiniAchievementsController.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/modes/capture/CapturePoint.h"
#include "game/battle/player/ConsumableModuleBuff.h"
#include "game/battle/player/PlayerStatusController.h"
#include "game/battle/subsystems/ShipTurret.h"
#include "game/battle/targeting/GuidedWeaponAimingSystem.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/vessels/ShipHardpointSystem.h"
#include "game/battle/weapons/Weapon.h"
#include "game/services/gameserver/CommandProcessor.h"
#include "game/ui/play/QuickBattle.h"
#include "tests/game/battle/StillBattle.h"
#include "tests/game/together/GamesTogether.h"
#include "tests/game/together/SharedBattle.h"

#include <gmock/gmock.h>
#include <set>

namespace sharedFight {

PlayerController& Me() { return *PlayerController::GlobalPlayer; }
// Finds the second player by view id, which is the same in both games. One question can therefore
// be put to either: game 1 answers for its own player, game 0 for its copy of him.
PlayerController& Guest() { return *PlayerController::FindPlayerController(2 * rooms::ViewsPerPlayer + 1); }
String YesIf(bool test) { return test ? "yes" : "no"; }

// The bots lie still far away, so that nothing but what a test does is heard or seen.
struct Keeper : Referable {
    // Null unless a test sets it, and set in one game alone. The same object also stands as the
    // owner of the subscriptions that the tests make inside a game.
    Ref<PlayerController> kept; // stays in the second zone
} keeper;

// Runs at each incoming frame in both games, but moves only what the game itself owns. When the
// master leaves, the new master's own call therefore takes over the bots. Bots are lined up 400
// apart, from x = 4000 on, too far away to meet anybody.
void KeepStill() {
    int place = 0;
    for (const Ref<PlayerController>& one : PlayerController::PlayerList.Copy()) {
        if (one->IsDead() || !one->IsMine()) continue;
        // Set anew at each frame, so a test that wants to hurt a bot has to lift this and do the
        // harm within one question, before the next frame restores it.
        one->SetInvulnerable(one->IsBot());
        if (one->IsBot()) one->Find<PlayerInput>()->SetEnabled(false);
        bool isKept = one == keeper.kept;
        Vec3 at = isKept ? CapturePoint::Instances[1]->Place().Position() : Vec3(4000 + 400.f * place++, -120, 3000);
        // A person's boat stays where it is, so tests may teleport it and find it there later.
        if (!one->IsBot() && !isKept) continue;
        one->Rigidbody()->Teleport(at, one->Place().Rotation());
        one->Rigidbody()->SetVelocity({});
    }
}

// Brings two games into one capture battle and quiets it before a test begins. What a question
// touches belongs to the game that is asked, so results come back as text, and a question that
// merely does something answers with an empty string.
class SharedFight : public testing::Test {
protected:
    SharedFight() {
        for (int who : {0, 1}) {
            games[who].Ask([] { return sharedBattle::Begin("capture"); });
            // Game 0 must have its room before game 1 starts to search. This makes game 0 the
            // master, on which the tests rely.
            Await(who, [] { return YesIf(MultiplayerUtilities::RoomIsReady()); });
        }
        for (int who : {0, 1}) {
            // Both games must show the full eight players, none of them dead, before the bots are
            // put aside. Otherwise a test could meet a copy that does not exist yet.
            Await(who, [] {
                const auto& all = PlayerController::PlayerList;
                return YesIf(all.Count() == 8 && !all.Any([](const auto& one) { return one->IsDead(); }));
            });
            games[who].Ask([] {
                GuidedWeaponAimingSystem::AuxAutoFireEnabled = false;
                engine::Frame::OnIncoming.Subscribe(&keeper, &KeepStill);
                return String("");
            });
        }
        games.Run(12); // nobody can be hurt before
    }
    void Await(int who, GameProcess::Question question, double seconds = 60) {
        // A failed assertion leaves only this function, and the test goes on after the call. The
        // question is put again and again until it says "yes", so one that also does something
        // does it at each try.
        ASSERT_TRUE(games.Until([&] { return games[who].Ask(question) == "yes"; }, seconds));
    }
    GamesTogether games{2};
};

String ShotsOfGuest() { return sharedBattle::ShotsOf(Guest().ViewId()); }
// The cast is to a reference, so a slot that holds another kind of subsystem throws std::bad_cast
// instead of giving null.
ShipTurret& GunOf(PlayerController& player, int slot) {
    return dynamic_cast<ShipTurret&>(*player.HardpointSystem()->GetHardpointById(slot)->GetCurrentSubsystem());
}

// A press fires two; three special torpedoes are loaded, and the main button takes the plain ones.
TEST_F(SharedFight, EachTorpedoIsSeenAsWhatItIs) {
    for (const char* key : {"Q", "MouseLeft", "Q"}) {
        Await(1, [] { return YesIf(GunOf(Me(), StillBattle::Tubes).IsReadyToUseByOtherSystems()); });
        std::string before = games[1].Ask(ShotsOfGuest);
        games.Run(1);
        games[1].Play(Format("key {}", key));
        games.Run(3);
        // Without this, two games in which nothing was fired would agree as well, and the
        // comparison below would prove nothing.
        EXPECT_NE(games[1].Ask(ShotsOfGuest), before) << key;
        EXPECT_EQ(games[0].Ask(ShotsOfGuest), games[1].Ask(ShotsOfGuest)) << key;
    }
    // The first Q fires two special torpedoes and the last Q the one that remains, which makes 3.
    // The plain ones from the main button must not be counted under that name.
    EXPECT_THAT(games[0].Ask(ShotsOfGuest), testing::AllOf(testing::HasSubstr(" 3"), testing::HasSubstr("torp")));
}

String IsSpecialLoaded() { return YesIf(!!GunOf(Guest(), StillBattle::Tubes).AttachedModule); }

// The first press leaves one special torpedo in the tubes, and the second fires it.
TEST_F(SharedFight, WhoWasAwaySeesWhatIsLoadedNow) {
    auto press = [&] {
        Await(1, [] { return YesIf(GunOf(Me(), StillBattle::Tubes).IsReadyToUseByOtherSystems()); });
        games[1].Play("key Q");
        games.Run(3);
    };
    press();
    EXPECT_EQ(games[0].Ask(IsSpecialLoaded), "yes");
    // Game 0 misses the second shot altogether, as the wait, the press and the three seconds after
    // it pass while it is frozen. It can learn of the empty tubes only from what it is told after
    // the thaw.
    games.Freeze(0);
    games.Run(10);
    press();
    games.Thaw(0);
    games.Run(5);
    EXPECT_EQ(games[0].Ask(IsSpecialLoaded), "no");
}

// Lists the ammunition of the mounts in their order and leaves out empty mounts. Equal strings
// thus mean the same number of filled mounts with the same charges.
String ChargesOfGuest() {
    String all = "";
    for (const Ref<ShipHardpoint>& mount : Guest().HardpointSystem()->Hardpoints())
        if (const auto& module = mount->GetCurrentSubsystem()) all = all + Format("{} ", module->CurrentAmmo());
    return all;
}

// The boat that it saw last has sunk, and the next one has fired.
TEST_F(SharedFight, WhoWasAwaySeesWhatIsLeftInTheNextBoat) {
    games[1].Ask([] {
        return Me().Ship()->Fireable()->Damage({1e6f, 0, 0, &Me(), 0, 1, -1, {}}, true, true), String("");
    });
    // This second lets game 0 see the boat sink before it stops. The next boat appears and fires
    // during the freeze, so game 0 knows neither the boat nor its spent charges when it wakes.
    games.Run(1);
    games.Freeze(0);
    games.Run(11);
    Await(1, [] { return YesIf(GunOf(Me(), StillBattle::Tubes).IsReadyToUseByOtherSystems()); });
    games[1].Play("key Q");
    games.Run(3);
    games.Thaw(0);
    games.Run(5);
    EXPECT_EQ(games[0].Ask(ChargesOfGuest), games[1].Ask(ChargesOfGuest));
}

// Only its own game knows the perks of a boat.
TEST_F(SharedFight, ABoatThatLoadsFasterIsSeenToDoSo) {
    games[1].Ask([] {
        // A copy of the stats is changed, hence the SetStats below. This happens in game 1 alone,
        // so game 0 goes on with the slower values unless it is told.
        S::RuzivevedOtats stats = Me().Ship()->Stats();
        stats.TorpedoReloadSpeed *= 1.05f;
        stats.SecondaryWeaponReloadSpeed *= 1.05f;
        Me().Ship()->SetStats(stats);
        for (int slot : {StillBattle::Tubes, StillBattle::Turret}) GunOf(Me(), slot).WeaponRef->ReloadWeaponFull();
        return String("");
    });
    // Both weapons are tried at each frame for a minute, so that they fire as soon as they are
    // loaded. Five percent of 60 s is about 3 s gained, enough for a game that reckons with the
    // old speed to fall behind in its count.
    for (double end = games.Seconds() + 60; games.Seconds() < end; games.Frame())
        games[1].Ask([] {
            for (int16_t slot : {StillBattle::Tubes, StillBattle::Turret})
                if (GunOf(Me(), slot).WeaponRef->HasAmmo())
                    Me().OnUseTurret(slot, Me().Place().Position() + Me().Place().Forward() * 500, 0, false);
            return String("");
        });
    games.Run(2);
    EXPECT_EQ(games[0].Ask(ShotsOfGuest), games[1].Ask(ShotsOfGuest));
}

// The ids that the last message named for zone 1, parted by blanks, as game 1 heard them. It is
// empty at the start too, so the test has to see "101" first for the empty string at its end to
// mean that the bot has left.
String inZone = "";

// The master leaves while one of its bots is in a zone, and the next one takes it elsewhere.
TEST_F(SharedFight, ABotThatChangesHandsInAZoneCanLeaveIt) {
    games[1].Ask([] {
        Service<PhotonServerMessageHandler>()->OnServerMessage.Subscribe(
            &keeper, [](const PhotonServerMessageHandler::Message& message) {
                if (const auto& change = message.CapturePointPlayersChange; change && change->CapturePointId == 1)
                    inZone = String(fmt::format("{}", fmt::join(change->PlayerIds, " ")));
            });
        return String("");
    });
    // The bot is kept in game 0, which owns it as the master. In game 1 kept stays null, so once
    // the bot is handed over, KeepStill there sends it far away and out of the zone.
    games[0].Ask([] {
        keeper.kept = PlayerController::FindPlayerController(101);
        return String("");
    });
    games.Run(3);
    EXPECT_EQ(games[1].Ask([] { return inZone; }), "101");
    games[0].Ask([] { return MultiplayerUtilities::BackToHangar(), String(""); });
    Await(1, [] { return YesIf(MultiplayerUtilities::IsMasterClient()); });
    games.Run(3);
    EXPECT_EQ(games[1].Ask([] { return inZone; }), "");
}

// As when a hit comes late, and the hull has been repaired.
TEST_F(SharedFight, ABoatThatSinksOnOneMachineAloneSailsOnThere) {
    // Some charges are spent first, so that a boat put back with full tubes would differ in the
    // last comparison.
    games[1].Play("key Q");
    games.Run(3);
    games[1].Ask([] {
        // The hit goes to the others and not to the sender. Game 0 sinks its copy while game 1
        // knows of no damage to its own boat.
        Me().Find<NetworkView>()->Call("Hit", rooms::Receivers::Others, 1e6f, int16_t(0), int16_t(0),
                                       Me().Place().Position(), Me().ViewId(), -1, false, false);
        return String("");
    });
    Await(
        0, [] { return YesIf(Guest().IsDead()); }, 1);
    Await(
        0, [] { return YesIf(!Guest().IsDead()); }, 3);
    // The sinking that game 1 never had must not cost a life in game 0 either.
    EXPECT_EQ(games[0].Ask([] { return Format("{}", Guest().LivesCount()); }),
              games[1].Ask([] { return Format("{}", Me().LivesCount()); }));
    games.Run(0.2);
    EXPECT_EQ(games[0].Ask(ChargesOfGuest), games[1].Ask(ChargesOfGuest));
}

// Its copy is built, hit and announced within two frames.
TEST_F(SharedFight, ABotThatSinksAsItAppearsStaysSunkForAll) {
    auto sink = [] {
        Ref<PlayerController> bot = PlayerController::FindPlayerController(101);
        // Being static, this keeps the boat of the first try through all later ones. The answer is
        // "yes" once that boat is gone and the bot is dead again, which means that its successor
        // was hit at the first try that found it.
        static Ref<ShipBase> first = bot->Ship();
        bot->Ship()->Fireable()->Damage({1e6f, 0, 0, &Me(), 0, 1, Me().ViewId(), {}}, true, true);
        return YesIf(!first && bot->IsDead());
    };
    Await(0, sink, 20);
    // A late message about the new boat would have arrived by now, and must not have brought the
    // bot back in either game.
    games.Run(2);
    for (int who : {0, 1})
        EXPECT_EQ(games[who].Ask([] { return YesIf(PlayerController::FindPlayerController(101)->IsDead()); }), "yes");
}

TEST_F(SharedFight, WhatAGuestSetsOnFireCountsForTheGuest) {
    games[0].Ask([] {
        // A bot of the other team, looked up in the master's game. The fire is laid there but in
        // the guest's name, so the credit has to travel to game 1.
        Ref<PlayerController> victim = PlayerController::PlayerList.Find(
            [](const auto& one) { return one->IsBot() && one->GetTeam() != Guest().GetTeam(); });
        victim->SetInvulnerable(false);
        victim->PlayerStatusController()->TryApplyStatus("Fire", 5, 2, 0.01f, &Guest());
        return String("");
    });
    games.Run(1);
    EXPECT_EQ(games[1].Ask([] {
        // Moves the collected quest progress into the command buffer. Without this the search
        // below would have nothing to find yet.
        Me().SendQuestPoolToSL();
        return YesIf(Service<CommandProcessor>()->RAMBuffer.commandsList.Any([](const auto& command) {
            return command->SerializedCommandData.Text().find("set_on_fire") != std::string_view::npos;
        }));
    }),
              "yes");
}

// Filled in the game of the one who sinks, and read there too. Each game collects its own, so the
// badges of the first round do not answer for the second.
std::set<MiniAchivements> badges;

// Whoever sinks a person on a capture point gets the badge for it, master or guest.
TEST_F(SharedFight, APersonSunkOnACapturePointCountsAsSuch) {
    for (int killer : {0, 1}) {
        // The victim's own game moves him, as it is the owner of that boat. The second to follow
        // lets the other game and the capture point notice.
        games[1 - killer].Ask([] {
            Me().Rigidbody()->Teleport(CapturePoint::Instances[0]->Place().Position(), Me().Place().Rotation());
            Me().Rigidbody()->SetVelocity({});
            return String("");
        });
        games[killer].Ask([] {
            MiniAchievementsController::AchievementRecieved.Subscribe(
                &keeper, [](MiniAchivements badge) { badges.insert(badge); });
            return String("");
        });
        games.Run(1);
        games[killer].Ask([] {
            Ref<PlayerController> victim = PlayerController::PlayerList.Find(
                [](const auto& one) { return !one->IsBot() && !one->IsGlobalPlayer(); });
            FireableBase& hull = *victim->Ship()->Fireable();
            // Twice the full health, so one hit is enough whatever the hull has left.
            hull.Damage({2.f * static_cast<float>(hull.HealthMax), 0, 0, PlayerController::GlobalPlayer, 0, 1,
                         Me().ViewId(), victim->Place().Position()},
                        false, true);
            return String("");
        });
        Await(
            killer, [] { return YesIf(!badges.empty()); }, 10);
        EXPECT_EQ(games[killer].Ask([] { return YesIf(badges.contains(MiniAchivements::kill_enemy_in_cp)); }), "yes");
        games.Run(15); // until the victim is back
    }
}

} // namespace sharedFight
