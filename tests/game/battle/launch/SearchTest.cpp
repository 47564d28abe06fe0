// From the play button to the loading of a level: the search, parties, the play panel, and every way back.
#include "engine/core/Scenes.h"
#include "engine/templates/Templates.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Toggle.h"
#include "game/battle/launch/ConnectAndJoinRandom.h"
#include "game/battle/launch/MultiplayerLobbyRef.h"
#include "game/battle/launch/PhotonRoomList.h"
#include "game/core/PlayerPrefsExtended.h"
#include "game/core/Utilities.h"
#include "game/services/VelkarisConfig.h"
#include "game/start/SteppedGame.h"
#include "game/ui/play/MainMenuUiPlayGameItem.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/EnergyModule.h"
#include "sharedlogic/modules/PeriodicEventsModule.h"
#include "tests/ExpectError.h"

#include <gmock/gmock.h>

namespace searchtest {

using testing::HasSubstr;

// A party that a test sets up through its fields and reads back afterwards: the room's name
// arrives through SetPhotonRoomId, and both room getters return it.
struct Party : IBattleParty {
    bool isHost = true, hasLeft = false;
    String room;
    std::vector<Levels> levels;

    bool ImHost() const override { return isHost; }
    std::vector<Levels> LoadedLevels() const override { return levels; }
    String GameSpecificData() const override { return room; }
    String GetPhotonRoomId() const override { return room; }
    void SetPhotonRoomId(const String& name) override { room = name; }
    void Leave(std::function<void()> done) override { hasLeft = true, done(); }
};

struct Search : testing::Test {
    SteppedGame game;
    Ref<RoomClient> client = game.Get<RoomClient>();

    // Waits up to 5 seconds for the game's own client to enter a room. It throws because a
    // function that returns a value cannot use ASSERT. The room is the client's current one, so
    // use the reference before that client leaves.
    rooms::Room& AwaitRoom() {
        if (!game.Until([&] { return client->CurrentRoom(); }, 5)) throw Error("no room");
        game.App().Frames(2);
        return *client->CurrentRoom();
    }
    // The state that a way back has to reach: both hangar screens up, the search screen gone, no
    // connection in progress and the client disconnected. Tests that search a second time start
    // from here.
    void ExpectHub() {
        game.Play(
            "wait screen UiBoatMenuController\nwait screen UiMainScreenController\nwait gone screen Matchmaking2");
        EXPECT_FALSE(ConnectAndJoinRandom::ConnectionInProgress);
        EXPECT_EQ(client->GetState(), rooms::State::Disconnected);
    }
    // A panel with one tile, for team battles on three levels.
    Ref<MainMenuUiPlayGamePanelBehaviour> MakePanel() {
        // The Forced branch starts inactive, and its choices stay out of play until a test
        // activates it. Select hangs on the change event of the mission's toggle, so it takes a
        // change to choose the mission.
        auto panel = engine::Templates::FromText(R"(<object name="Panel"><MainMenuUiPlayGamePanelBehaviour/>
            <object name="Tile"><MainMenuUiPlayGameItem panelBehaviour="#/" gameMode="TQ_TEAMDEATHMATCH"
                gameModeMapsList="LevelCTP02 LevelCTP03 LevelCTP04"/></object>
            <object name="Forced" active="false">
              <object name="Mode"><Toggle on="true"/><MainMenuUiDebugSelector gameMode="SP_GUARD"/></object>
              <object name="Map"><Toggle on="true"/><MainMenuUiDebugMapSelector map="LevelCTP02"/></object>
              <object name="Mission">
                <Toggle on="true"><on event="change" call="#MainMenuUiDebugAddictiveSceneSelector.Select"/></Toggle>
                <MainMenuUiDebugAddictiveSceneSelector campaignMissionId="c2_m1_easy"/>
              </object>
            </object></object>)")
                         ->Copy();
        game.App().Frames(6); // the levels are found
        return panel->Find<MainMenuUiPlayGamePanelBehaviour>();
    }
};

// Tier 3 asks for C0 from 2 to 4, while tier 1 is held at 1 from below. The span of levels widens
// as the level rises: 9 gives 7 to 11, 10 gives 5 to 15, and from 20 on there is no upper bound.
// Its lower end is held too: level 4 starts at 4 rather than 2, and level 20 asks for more than 19
// rather than more than 15. The quote inside the version is doubled so that it does not end the
// string.
TEST(SearchFilter, AsksForSimilarPlayers) {
    struct {
        int tier, level;
        const char* start;
    } cases[] = {{1, 4, "C0 >= 1 AND C0 <= 2 AND C1 >= 4 AND C1 <= 6 AND"},
                 {3, 9, "C0 >= 2 AND C0 <= 4 AND C1 >= 7 AND C1 <= 11 AND"},
                 {3, 10, "C0 >= 2 AND C0 <= 4 AND C1 >= 5 AND C1 <= 15 AND"},
                 {3, 19, "C0 >= 2 AND C0 <= 4 AND C1 >= 14 AND C1 <= 24 AND"},
                 {3, 20, "C0 >= 2 AND C0 <= 4 AND C1 > 19 AND"},
                 {3, 30, "C0 >= 2 AND C0 <= 4 AND C1 > 25 AND"}};
    for (auto [tier, level, start] : cases)
        EXPECT_EQ(ConnectAndJoinRandom::GetRoomQuery(tier, level, RoundType::TQ_TEAMDEATHMATCH, "a\"b"),
                  Format(R"({} C2 = 2 AND C3 = 0 AND C4 = "a""b")", start));
}

TEST_F(Search, ANewPlayersFirstMissionCanBeCancelledAndAskedForAgain) {
    // The second pass takes the whole path again in the same game, so it also shows that the first
    // cancel left nothing behind that blocks a new search.
    for (const char* cancel : {"tap Matchmaking2/Cancel", "key Escape"}) {
        game.App().Tap("text:\"BATTLE\"");
        rooms::Room& room = AwaitRoom();
        EXPECT_FALSE(room.IsOpen());
        EXPECT_EQ(room.Properties().At("C2"), 11);
        EXPECT_EQ(room.Properties().At("additiveScene"), "c1_m0_LevelCTP01");
        EXPECT_THAT(game.App().Print("screen Matchmaking2").Std(), HasSubstr("Use rocks and wrecks as cover"));
        game.Play(cancel);
        ExpectHub();
        EXPECT_TRUE(game.App().Visible("text:\"The search was cancelled.\""));
        // Six more seconds show that the cancelled search does not load its level late.
        game.App().Run(6);
        EXPECT_TRUE(Utilities::IsMainMenu);
    }
}

// Level 12 asks for C1 from 7 to 17, so the other client's room with 16 fits. Its C2 is 8, where a
// team battle asks for 2, so the first request ends up in a different room and the capture battle
// joins the waiting one.
TEST_F(Search, JoinsARoomThatFits) {
    SharedLogicCommand::ExperienceModule::SetLevel(12);
    auto config = game.Get<VelkarisConfig>();
    rooms::Client other;
    other.Connect(config->PhotonServerAddress, uint16_t(config->PhotonServerPort), "1", Guid::NewGuid().ToString());
    // This second client is driven by the test, so the condition dispatches its messages before
    // each look at the state.
    ASSERT_TRUE(game.Until([&] { return other.Dispatch(), other.GetState() == rooms::State::Connected; }, 5));
    other.Create({.name = "Theirs",
                  .lobby = "SubLobby",
                  .properties = {{"C0", 2}, {"C1", 16}, {"C2", 8}, {"C3", 0}, {"C4", config->PhotonServerVersion}},
                  .listedKeys = {"C0", "C1", "C2", "C3", "C4"}});
    ASSERT_TRUE(game.Until([&] { return other.Dispatch(), other.CurrentRoom(); }, 5));

    BattleRequest{RoundType::TQ_TEAMDEATHMATCH, "LevelCTP01"}.Start();
    EXPECT_NE(AwaitRoom().Name(), "Theirs");
    engine::Scenes::FindNamed("Matchmaking2/Cancel")->Find<engine::Button>()->Press(); // under the new level's pop-up
    BattleRequest{RoundType::CAPTURE_THE_POINT, "LevelCTP01"}.Start(); // before the old connection's end is reported
    EXPECT_EQ(AwaitRoom().Name(), "Theirs");
    EXPECT_FALSE(game.App().Visible("screen MessageBoxScreen"));
    game.App().Run(25);
    EXPECT_FALSE(client->CurrentRoom()->IsOpen()); // no plug-in has counted down
}

TEST_F(Search, AServerThatIsGoneEndsInTheHangar) {
    ExpectError("Cause: no_answer");
    BattleRequest{RoundType::TQ_TEAMDEATHMATCH, "LevelCTP01"}.Start();
    AwaitRoom();
    ExpectError("Connection error."); // the friends' client
    game.StopServers();
    // The first pass is already in a room when the servers stop. The request at the end of the
    // loop gives the second pass a search that finds no server at all, hence the two different
    // messages.
    for (const char* told : {"The host has ended the game, and this battle with it.",
                             "The connection to the battle was lost (no_answer)"}) {
        game.Play(Format("wait text:\"{}\" 20\ntap MessageBoxScreen/Panel/Buttons/A", told));
        ExpectHub();
        game.Play("wait gone screen MessageBoxScreen");
        BattleRequest{RoundType::TQ_TEAMDEATHMATCH, "LevelCTP01"}.Start();
    }
}

TEST_F(Search, ALevelThatIsNotShippedEndsInTheHangar) {
    ExpectError("cannot be loaded");
    BattleRequest{RoundType::TQ_SURVIVAL, "../elsewhere"}.Start();
    game.Play("wait text:\"The battle's waters could not be loaded.\"");
    ExpectHub();
}

TEST_F(Search, APartysHostMakesARoomOnALevelThatAllHave) {
    auto panel = MakePanel();
    panel->Find<MainMenuUiPlayGameItem>(engine::Down)->SetRoundType(false);
    EXPECT_EQ(panel->SelectedMap(), "LevelCTP05"); // nobody's first battle is anywhere else
    auto party = New<Party>();
    // The two sets share 4, 8 and 16. The 2 is missing from the first, so a single member is
    // enough to rule a level out.
    party->levels = {Levels(4 | 8 | 16), Levels(2 | 4 | 8 | 16)}; // the tile spells the fourth level wrongly
    String announced;
    MultiplayerLobbyRef::Lobby()->OnRoomReady.Subscribe([&](const String& name) { announced = name; });
    panel->PlaySelectedGame(party);
    rooms::Room& room = AwaitRoom();
    EXPECT_EQ(room.Properties().At("level"), "LevelCTP03");
    EXPECT_EQ(room.Properties().At("roomId"), rooms::Value(party->room));
    EXPECT_EQ(room.Properties().At("partySize"), 2);
    EXPECT_EQ(announced, party->room);
    EXPECT_EQ(ConnectAndJoinRandom::LastBattleFriendsCount, 2);
    game.App().Run(5);
    EXPECT_TRUE(room.IsOpen()); // for the guests, though nobody else is connected yet

    game.App().Tap("Matchmaking2/Cancel");
    // The same party now plays the guest. The room it names does not exist, which the guest is
    // told as the leader having called off the search.
    party->isHost = false;
    party->room = "gone";
    panel->PlaySelectedGame(party);
    game.Play("wait text:\"The party's leader has called off the search.\"");
    ExpectHub();
}

TEST_F(Search, ThePlayButtonStartsOnlyWhatMayBePlayed) {
    auto panel = MakePanel();
    // Two frames give a search screen time to appear, so that false means nothing was started.
    auto searches = [&] { return game.App().Frames(2), game.App().Visible("screen Matchmaking2"); };
    int refusals = 0;
    // While play is disabled, the panel calls this function in place of the search.
    panel->SetDisablePlayMode([&] { refusals++; });
    panel->PlaySelectedGame();
    EXPECT_EQ(refusals, 1);
    EXPECT_FALSE(searches());

    panel->SetEnablePlayMode();
    panel->SelectGameMode(RoundType::TQ_SURVIVAL);
    auto energy = EnergyType::EnergyTypeStandard;
    // Spends the full store, so the survival battle has nothing to pay with. The test does not
    // give it back, yet MP_GRABPOINTS below starts all the same.
    SharedLogicCommand::EnergyModule::Spend(energy, game.Get<EnergyModule>()->MaxEnergy(energy));
    panel->PlaySelectedGame();
    EXPECT_FALSE(searches());

    auto party = New<Party>();
    party->isHost = false;
    panel->SelectGameMode(RoundType::MP_GRABPOINTS);
    panel->SetGameModeDefId("mp_grabpoints_easy_1");
    panel->PlaySelectedGame(party);
    EXPECT_FALSE(searches());
    game.App().Tap("MessageBoxScreen/Panel/Buttons/A"); // leaves the party and plays alone
    EXPECT_TRUE(searches() && party->hasLeft);
    EXPECT_TRUE(AwaitRoom().IsOpen());
    auto battlesOfTheDay = [&] { return game.Get<PeriodicEventsModule>()->DailyCounter(); };
    game.App().Tap("Matchmaking2/Cancel");
    // A battle counts for the day once it begins, not when it is searched for, so cancelling
    // leaves the counter at 0.
    EXPECT_EQ(battlesOfTheDay(), 0);
    panel->PlaySelectedGame();
    EXPECT_TRUE(game.Until([&] { return battlesOfTheDay() == 1; }, 40));
    EXPECT_FALSE(game.App().Visible("screen Matchmaking2"));
}

TEST_F(Search, DevelopersForceTheirChoicesAndListRooms) {
    auto panel = MakePanel();
    engine::Scenes::FindNamed("Panel/Forced", engine::AlsoInactive)->SetActive(true);
    Ref<engine::Toggle> mission = engine::Scenes::FindNamed("Forced/Mission")->Find<engine::Toggle>();
    // The template says on, but the toggle reads off once its branch is active. Setting it is
    // therefore a real change, which fires the event that selects the mission.
    EXPECT_FALSE(mission->On());
    mission->SetOn(true);
    panel->PlaySelectedGame();
    const rooms::PropertyTable& room = AwaitRoom().Properties();
    EXPECT_EQ(room.At("C2"), 10);
    EXPECT_EQ(room.At("level"), "LevelCTP02");
    // The scene's name joins the mission's c2_m1 with the forced level.
    EXPECT_EQ(room.At("additiveScene"), "c2_m1_LevelCTP02");
    game.App().Tap("Matchmaking2/Cancel");

    auto config = game.Get<VelkarisConfig>();
    rooms::Client other;
    other.Connect(config->PhotonServerAddress, uint16_t(config->PhotonServerPort), config->PhotonServerVersion,
                  Guid::NewGuid().ToString());
    ASSERT_TRUE(game.Until([&] { return other.Dispatch(), other.GetState() == rooms::State::Connected; }, 5));
    other.Create({.name = "Theirs", .properties = {{"level", "LevelCTP03"}}, .listedKeys = {"level"}});
    ASSERT_TRUE(game.Until([&] { return other.Dispatch(), other.CurrentRoom(); }, 5));
    std::string listed;
    // The list writes what it finds to the log and then removes itself, so the sink has to be in
    // place before the list is created, and the list's disappearance marks the end. The sink
    // refers to a local string and must be removed before the test returns.
    int sink = Log::AddSink([&](LogKind, const String& text, const String&) { listed += text.Std() + "\n"; });
    Ref<PhotonRoomList> list = engine::Object::Create("Rooms")->Add<PhotonRoomList>();
    EXPECT_TRUE(game.Until([&] { return !list; }, 5));
    Log::RemoveSink(sink);
    EXPECT_NE(listed.find("[0] - Theirs isOpen True LevelCTP03"), listed.npos) << listed;
}

} // namespace searchtest
