// Whole games in one battle, each a process of its own that runs by the real clock and talks over the loopback. Two
// play it to its end; a third is the first master, and is killed.
//
// Only a game that still runs can come back to its vessel: the id that proves who it is dies with the process.
#include "engine/core/Headless.h"
#include "engine/core/Scenes.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/modes/capture/LevelParameters.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/weapons/Weapon.h"
#include "game/core/Utilities.h"
#include "game/ui/play/QuickBattle.h"
#include "tests/game/GameProcess.h"

#include <csignal>
#include <gtest/gtest.h>

namespace twoGamesTest {

using namespace std::chrono_literals;

// ---- What the games are asked

constexpr int MatchSeconds = 75; // the room keeps a lost player's place for 60
String result = "";
int shotsOfRival = 0;

PlayerController& Me() { return *PlayerController::GlobalPlayer; }
PlayerController& Founder() { return *PlayerController::FindPlayerController(rooms::ViewsPerPlayer + 1); }
PlayerController& Rival() {
    return *PlayerController::PlayerList.Find(
        [](const auto& one) { return !one->IsBot() && !one->IsGlobalPlayer() && one.TryGet() != &Founder(); });
}
String YesIf(bool test) { return test ? "yes" : "no"; }

String IsInHangar() { return YesIf(Utilities::IsMainMenu && !engine::Scenes::FindNamed("UiEmpty")); }
String IsInRoom() { return YesIf(MultiplayerUtilities::RoomIsReady()); }
String AllAreAfloat() {
    const auto& all = PlayerController::PlayerList;
    return YesIf(all.Count() == 8 && !all.Any([](const auto& one) { return one->IsDead() || !one->IsSpawned(); }));
}
String SteersOwnVessel() {
    return YesIf(MultiplayerUtilities::RoomIsReady() && Me().IsMine() && !Me().WaitingForReconnect());
}
String SteersRival() { return YesIf(Rival().IsMyBot()); }

String StartBattle() {
    engine::Scenes::OnLoaded.Subscribe([](const String&, engine::LoadMode) {
        if (auto level = engine::Scenes::Find<LevelParameters>()) level->MatchTime = MatchSeconds;
    });
    Service<PhotonServerMessageHandler> plugin;
    plugin->OnServerMessage.Subscribe(
        Service<RoomClient>().TryGet(), [](const PhotonServerMessageHandler::Message& message) {
            if (const auto& end = message.FinishMatch)
                result = Format("{}:{} {}", end->Team0Score, end->Team1Score, end->BattleEndType);
        });
    Weapon::ProjectileShot.Subscribe(
        [](const Ref<PlayerController>& shooter, const auto&, int) { shotsOfRival += shooter.TryGet() == &Rival(); });
    QuickBattle::Start({.what = "capture", .boatLevel = 5});
    return "";
}

String Sheet() {
    std::map<int, String> lines;
    for (const Ref<PlayerController>& one : PlayerController::PlayerList)
        lines[one->ViewId()] =
            Format("{}: team {}, hull {} of {}, {} lives, {} kills, {} assists, {} deaths\n", one->ViewId(),
                   one->GetTeam(), one->GetHealth(), one->Ship() ? one->Ship()->Fireable()->HealthMax : 0,
                   one->LivesCount(), one->GetFrags(), one->GetAssists(), one->GetDeaths());
    String sheet = "";
    for (const auto& [view, line] : lines) sheet = sheet + line;
    return sheet;
}

String Strike(PlayerController& shooter, PlayerController& target, float share) {
    FireableBase& hull = *target.Ship()->Fireable();
    float amount = std::ceil(share * static_cast<float>(hull.HealthMax));
    hull.Damage({amount, 0, 0, &shooter, 0, 1, shooter.ViewId(), target.Place().Position()}, false, true);
    return "";
}

String ShotsOfBots() {
    int shots = 0;
    for (const Ref<PlayerController>& one : PlayerController::PlayerList)
        if (one->IsBot()) shots += one->GetCustomProperty(CustomProperties::TOTAL_MISSLES_COUNT, nullptr, 0);
    return Format("{}", shots);
}

TEST(TwoGames, AgreeOnABattleThoughEachIsAwayOnceAndItsFounderIsKilled) {
    engine::TemporaryFolder home;
    auto becomes = [](const GameProcess& game, GameProcess::Question question, const char* answer = "yes") {
        return Eventually([&] { return game.Ask(question) == answer; });
    };
    GameProcess guest(home.Path(), "guest"); // it runs the servers, which must outlast the master
    ASSERT_TRUE(becomes(guest, IsInHangar));
    GameProcess master(home.Path(), "master"), founder(home.Path(), "founder");
    ASSERT_TRUE(becomes(master, IsInHangar) && becomes(founder, IsInHangar));
    auto agree = [&] {
        if (Eventually([&] { return master.Ask(Sheet) == guest.Ask(Sheet); }, 10s)) return testing::AssertionSuccess();
        return testing::AssertionFailure() << "master:\n" << master.Ask(Sheet) << "guest:\n" << guest.Ask(Sheet);
    };
    auto botsFireOn = [&] {
        int shots = std::stoi(guest.Ask(ShotsOfBots));
        return Eventually([&] { return std::stoi(guest.Ask(ShotsOfBots)) > shots; });
    };
    for (const GameProcess* game : {&founder, &master, &guest}) { // masters follow each other in this order
        game->Ask(StartBattle);
        ASSERT_TRUE(becomes(*game, IsInRoom));
    }
    ASSERT_TRUE(becomes(master, AllAreAfloat) && becomes(guest, AllAreAfloat));
    EXPECT_TRUE(agree());

    // Both calls of a volley reach a copy that has stalled in one frame. It shows both torpedoes.
    master.Signal(SIGSTOP);
    guest.Ask([] { return Me().OnUseTurret(0, Me().GetTargetPoint(), 0, true), String(""); });
    EXPECT_TRUE(becomes(
        guest, [] { return YesIf(Me().GetCustomProperty(CustomProperties::TOTAL_MISSLES_COUNT, nullptr, 0) == 2); }));
    master.Signal(SIGCONT);
    EXPECT_TRUE(becomes(master, [] { return YesIf(shotsOfRival == 2); }));

    // The founder is killed. Before the room notices, its vessel is sunk, and the guest sinks the next master, helped
    // by a bot. That one settles both deaths when it takes over. Its second, upgraded hull must be known to both.
    founder.Ask([] {
        auto helper = PlayerController::PlayerList.Find(
            [](const auto& one) { return one->IsBot() && one->GetTeam() == Me().GetTeam(); });
        return Strike(*helper, *PlayerController::FindPlayerControllerByOwnerId(2), 0.3f);
    });
    ASSERT_TRUE(becomes(guest, [] { return YesIf(Rival().GetHealthProcent() < 0.8f); }));
    EXPECT_EQ(founder.Errors(), "");
    founder.Signal(SIGKILL);
    master.Ask([] { return Strike(Me(), Founder(), 1); });
    guest.Ask([] { return Strike(Me(), Rival(), 0.75f); });
    ASSERT_TRUE(becomes(master, [] { return YesIf(Founder().IsMyBot()); }));
    GameProcess::Question tally = [] {
        return Format("{} {} {} {}", Rival().GetFrags(), Me().GetDeaths(), Me().GetFrags(), Founder().LivesCount());
    };
    EXPECT_TRUE(becomes(master, tally, "1 1 1 2")) << master.Ask(tally);
    EXPECT_TRUE(agree());

    // Meanwhile the guest drops out. The master steers its vessel, and it gets it back.
    guest.Ask([] { return Service<RoomClient>()->Disconnect(), String(""); });
    EXPECT_TRUE(becomes(master, SteersRival));
    ASSERT_TRUE(becomes(guest, SteersOwnVessel));
    EXPECT_TRUE(becomes(master, SteersRival, "no"));
    ASSERT_TRUE(becomes(guest, [] { return YesIf(Rival().IsSpawned()); }));
    EXPECT_TRUE(botsFireOn());
    EXPECT_TRUE(agree());

    // The master stops dead. The guest takes over, and the bots fight on.
    master.Signal(SIGSTOP);
    ASSERT_TRUE(becomes(guest, SteersRival));
    EXPECT_TRUE(botsFireOn());

    // It comes back to a wreck, loses one life for it, and sails again.
    guest.Ask([] { return Strike(Me(), Rival(), 1); });
    ASSERT_TRUE(becomes(guest, [] { return YesIf(!Rival().IsSpawned()); }));
    master.Signal(SIGCONT);
    ASSERT_TRUE(becomes(guest, SteersRival, "no"));
    EXPECT_TRUE(becomes(master, SteersOwnVessel));
    EXPECT_TRUE(agree());
    EXPECT_TRUE(becomes(guest, [] { return YesIf(Rival().IsSpawned()); }));
    EXPECT_EQ(master.Ask([] { return Format("{} {}", Me().LivesCount(), Me().GetDeaths()); }), "1 2");

    // The killed game starts again in its hangar. The room gives it up, and its vessel stays with the bots.
    GameProcess restarted(home.Path(), "founder");
    EXPECT_TRUE(becomes(restarted, IsInHangar));
    EXPECT_EQ(restarted.Errors(), "");
    EXPECT_TRUE(becomes(guest, [] { return YesIf(!Service<RoomClient>()->CurrentRoom()->FindPlayer(1)); }));
    EXPECT_EQ(guest.Ask([] { return YesIf(Founder().IsMyBot()); }), "yes");
    EXPECT_TRUE(agree());

    GameProcess::Question resultOfGame = [] { return result; };
    ASSERT_TRUE(Eventually([&] { return !guest.Ask(resultOfGame).empty(); }, 90s));
    EXPECT_TRUE(becomes(master, resultOfGame, guest.Ask(resultOfGame).c_str()));
    EXPECT_EQ(master.Errors(), "");
    EXPECT_EQ(guest.Errors(), "");
}

} // namespace twoGamesTest
