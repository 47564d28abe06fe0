// A party of three whole games. It ends with the start of its battle, and is made again for the next.
#include "game/battle/player/PlayerController.h"
#include "game/core/Utilities.h"
#include "game/kit/framework/Gui.h"
#include "game/net/friends/EngineFriendsClient.h"
#include "game/net/friends/FriendsClient.h"
#include "game/ui/friends/FriendsUi.h"
#include "game/ui/modes/MapScreen.h"
#include "tests/game/battle/modes/Referee.h"
#include "tests/game/together/GamesTogether.h"
#include "tests/game/together/SharedBattle.h"

#include <gtest/gtest.h>

namespace partyTest {

FriendsClient::FriendsClient& Client() {
    // A cast to a reference throws if the client is of another kind, so no null can come out of
    // it.
    return dynamic_cast<FriendsClient::FriendsClient&>(*Service<EngineFriendsClient>()->Client());
}

String PartySize() {
    // Without a room the party counts as "0".
    auto room = Service<EngineFriendsClient>()->ActiveRoom();
    return Format("{}", room ? room->Party().Count() : 0);
}

String TeamsOfPeople() {
    // One digit for each person who has spawned, bots left out: "000" means that three people are
    // there and all in team 0, "00" that one is still missing.
    String teams = "";
    for (const Ref<PlayerController>& one : PlayerController::PlayerList)
        if (!one->IsBot() && one->IsSpawned()) teams = teams + Format("{}", one->GetTeam());
    return teams;
}

String FightOn() {
    if (Utilities::IsMainMenu) return "home";
    // Meant to be asked again and again: each question sinks the enemies of that moment, until the
    // game is back in the menu. Before the player exists there is nobody to act for.
    if (PlayerController::GlobalPlayer) Referee::SinkEnemies();
    return "";
}

void Gather(GamesTogether& games) {
    // The leader invites both friends, so Befriend has to come first. Each guest accepts and waits
    // until the members show, and only then does the leader close the panel.
    games[0].Ask([] { return Service<Gui>()->Show<MapScreen>(), String(""); });
    games[0].Play("tap Rail/Team\ntap Party/Invite\nadvance 1\ntap Friend/Invite#1\ntap Friend/Invite#2");
    for (int guest : {1, 2}) games[guest].Play("tap Buttons/A\nwait Party/Members");
    games[0].Play("tap Panel/Done");
}

void Fight(GamesTogether& games) {
    games[0].Play("tap Content/Fight");
    // All three have to see all three people on the same side.
    for (int who : {0, 1, 2})
        ASSERT_TRUE(games.Until([&] { return games[who].Ask(TeamsOfPeople) == "000"; }, 60))
            << who << " sees " << games[who].Ask(TeamsOfPeople);
    // Nothing that was left open before the start, such as settings or unread messages, may cover
    // the battle.
    for (int who : {0, 1, 2})
        EXPECT_EQ(games[who].Ask([] { return Format("{}", Service<Gui>()->Dialogs().size()); }), "0");
    // While one game is waited for, only that one is asked and sinks enemies. The others run on
    // and have their turn after it.
    for (int who : {0, 1, 2}) ASSERT_TRUE(games.Until([&] { return games[who].Ask(FightOn) == "home"; }, 200));
    for (int who : {0, 1, 2}) games[who].Play("wait Plain/Take 60\ntap Plain/Take\nadvance 3");
}

void Befriend(GamesTogether& games) {
    // The question to a guest captures nothing, so the host's id travels as its argument, in the
    // form of text.
    std::string host = games[0].Ask([] { return Format("{}", Client().Id().Value()); });
    for (int guest : {1, 2}) {
        games[guest].Ask(
            [] {
                Client().InviteFriend(
                    FriendsClient::QuvId(static_cast<uint32_t>(std::stoul(GameProcess::Argument().Std()))), nullptr);
                return String("");
            },
            host);
        // Gives the invitation time to reach the host.
        games.Run(1);
        // The guests are handled one after the other, so the last invitation is that of the
        // current guest.
        games[0].Ask([] { return Client().FriendList()->FriendInvitations().Last()->Accept(nullptr), String(""); });
        games.Run(1);
    }
}

TEST(Party, KeepsWhoeverOnlyLooksAtSomethingElse) {
    GamesTogether games(3);
    for (int who : {0, 1, 2}) games[who].Play("autopilot on"); // who stays idle is sent home
    Befriend(games);
    Gather(games);
    for (int who : {0, 1, 2})
        for (const char* place : {"UiMainScreenController/Settings", "UiMainScreenController/Mail", "Money/Hard",
                                  "UiMainScreenController/Chat"}) {
            games[who].Play(Format("tap {}\nadvance 1\nkey Escape\nadvance 1\nwait Party/Members", place));
            // Asked of all three, since a departure could show in the others' games and not in
            // that of the one who looks.
            for (int other : {0, 1, 2}) EXPECT_EQ(games[other].Ask(PartySize), "3") << who << " looked at " << place;
        }
    // The search is called off after a second, and the party has to come through that as well.
    games[0].Play("tap Content/Fight\nadvance 1\ntap Matchmaking2/Cancel\nadvance 1");
    for (int who : {0, 1, 2}) { // the leader has called it off, and they are together again
        games[who].Play("wait Party/Members");
        EXPECT_EQ(games[who].Ask(PartySize), "3");
    }
    // A guest who presses now is told that it is the leader's to start.
    games[1].Play("tap Content/Fight\nwait screen MessageBoxScreen\nkey Escape\nadvance 1");
    Fight(games);

    Gather(games);
    games[1].Play("tap UiMainScreenController/Settings\nadvance 1"); // and stays there
    // With one guest in the settings and one before three unread messages, the second battle must
    // still start for everybody.
    games[2].Ask([] {
        for (int i = 0; i < 3; i++) FriendsUi::Tell({"OK", "OK"}); // and reads none of them
        return String("");
    });
    Fight(games);
    for (int who : {0, 1, 2}) EXPECT_EQ(games[who].Errors(), "");
}

TEST(Host, IsAskedBeforeHeEndsTheGameForOthers) {
    GamesTogether games(2); // the last one runs the servers
    games[0].Play("autopilot on");
    games[0].Ask([] { return sharedBattle::Begin("team"); });
    ASSERT_TRUE(games.Until([&] { return games[0].Ask(TeamsOfPeople) == "0"; }, 60));
    games[1].Play("key Escape");
    // The question has to name the one player who is still on the server.
    EXPECT_NE(games[1].Print("screen MessageBoxScreen").find("server: 1."), std::string::npos);
    games.Close(1);
    games.Run(8);
    EXPECT_NE(games[0].Print("screen MessageBoxScreen").find("The host has ended"), std::string::npos);
}

TEST(Party, StrangersWhoSearchWithinThreeSecondsMeet) {
    GamesTogether games(3);
    for (int who : {0, 1, 2}) {
        games[who].Ask([] { return sharedBattle::Begin("team"); });
        // The searches start at about 0, 1.4 and 2.8 seconds, so the last falls within three
        // seconds of the first.
        games.Run(1.4);
    }
    for (int who : {0, 1, 2})
        EXPECT_EQ(games[who].Ask([] { return Format("{}", Service<RoomClient>()->CurrentRoom()->Players().Count()); }),
                  "3");
}

} // namespace partyTest
