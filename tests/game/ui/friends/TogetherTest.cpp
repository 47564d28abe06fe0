// Two whole games on one server, worked through their screens by the real clock.
#include "engine/core/TemporaryFolder.h"
#include "game/battle/player/PlayerController.h"
#include "game/core/Utilities.h"
#include "game/kit/framework/Gui.h"
#include "game/ui/modes/MapScreen.h"
#include "sharedlogic/modules/PlayerIdentity.h"
#include "tests/game/GameProcess.h"
#include "tests/game/battle/modes/Referee.h"

#include <gtest/gtest.h>

namespace togetherTest {

String TeamsOfPeople() {
    String teams = "";
    for (const Ref<PlayerController>& one : PlayerController::PlayerList)
        if (!one->IsBot() && one->IsSpawned()) teams = teams + Format("{}", one->GetTeam());
    return teams;
}

// Left to themselves, the teams would take many minutes.
String FightOn() {
    if (Utilities::IsMainMenu) return "home";
    if (PlayerController::GlobalPlayer) Referee::SinkEnemies();
    return "";
}

TEST(TwoGames, BecomeFriendsAndFightOnOneSide) {
    engine::TemporaryFolder home;
    const char* openFriends = "wait Home/Player 90\ntap Home/Player\ntap Rail/Friends\n";
    GameProcess host(home.Path(), "host");
    host.Play(openFriends);
    GameProcess guest(home.Path(), "guest");
    guest.Play(Format("{}tap Tabs/Find\nwait Friends/Count/Number\nadvance 0.5", openFriends));

    host.Play(
        Format("tap Tabs/Find\ntap Theirs/Field\ntype \"{}\"\ntap Theirs/Go\ntap Buttons/A", guest.Print("Mine/Id")));
    guest.Play("tap Tabs/Requests\ntap Request/Accept\nwait Requests/Empty\ntap Tabs/Gifts\ntap Gift/Send\nwait "
               "Gifts/NextIn\nkey Escape");
    host.Play("tap Tabs/Gifts\ntap Gift/Claim\nwait screen DiDuzeredaroDuzuvEvaredUdodiz\nadvance 0.5\ntap at 960,100\n"
              "wait gone Gifts/New\ntap UIPlayerProfileScreen/Back");

    // A word in the chat each, and a look at the other's profile from the league.
    host.Play("tap UiMainScreenController/Chat\nwait gone Drawer/Offline\ntype \"ahoy\"\nkey Enter");
    guest.Play("tap UiMainScreenController/Chat\nwait text:\"ahoy\"\ntype \"aye\"\nkey Enter\nkey Escape");
    host.Play("wait text:\"aye\"\nkey Escape");
    for (auto [one, other] : {std::pair(&host, &guest), {&guest, &host}})
        one->Play(Format("tap Right/Leagues\nwait Row/Own\nadvance 0.5\ntap text:\"{}\"\nwait Who/Line/Name\ntap "
                         "UIProfileViewScreen/Back\nkey Escape",
                         other->Ask([] { return Service<PlayerIdentity>()->PlayerName(); })));

    host.Ask([] { return Service<Gui>()->Show<MapScreen>(), String(""); });     // Battle would start the first mission
    host.Play("tap Rail/Team\ntap Party/Invite\nadvance 1\ntap Friend/Invite"); // it slides in
    guest.Play("tap Buttons/A\nwait Party/Members");
    host.Play("wait Friend/Joined\ntap Panel/Done\ntap Content/Fight");
    for (GameProcess* game : {&host, &guest})
        EXPECT_TRUE(Eventually([&] { return game->Ask(TeamsOfPeople) == "00"; }, std::chrono::seconds(90)))
            << game->Ask(TeamsOfPeople);
    for (GameProcess* game : {&host, &guest}) game->Play("autopilot on"); // who stays idle is sent home
    ASSERT_TRUE(Eventually([&] { return host.Ask(FightOn) == "home"; }, std::chrono::seconds(200)));

    // Back in the hangar they can invite each other again.
    for (GameProcess* game : {&host, &guest}) game->Play("wait Plain/Take 60");
    host.Play("tap Plain/Take\ntap Home/Player\ntap Rail/Friends\nwait text:\"Online\"");
    EXPECT_EQ(host.Errors() + guest.Errors(), "");
}

} // namespace togetherTest
