// What a battle keeps in its room, and the small components of a level, without a battle around them.
#include "battlerules/BotTables.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/templates/Templates.h"
#include "game/battle/level/EnviromentElement.h"
#include "game/battle/level/QEL_Camera.h"
#include "game/battle/level/ZYV_Scene.h"
#include "game/battle/match/BattleResults.h"
#include "game/battle/match/GameMode.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/match/TeamHolder.h"
#include "game/battle/player/SlotInfo.h"
#include "game/core/PlayerPrefsExtended.h"
#include "game/net/rooms/RoomClient.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/start/SteppedGame.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "tests/ExpectError.h"

#include <gtest/gtest.h>

namespace roomfactstest {

// Tests what a battle stores in its room without running a battle: the fixture opens an offline
// room, the helpers write to it, and the tests read back what the room, the player or the game
// clock then shows. The room starts with one property, C2, from which GameMode reads the mode. The
// order of the members matters, since room is filled by Enter, which needs the finished game. The
// last two tests use no room: one settles registered match results, the other turns the sensor
// view of a small level on and off.
struct RoomFacts : testing::Test {
    SteppedGame game;
    rooms::Room& room = Enter();

    rooms::Room& Enter() {
        game.Get<RoomClient>()->SetOffline(true);
        game.Get<RoomClient>()->Create({.properties = {{"C2", 8}}});
        return *game.Get<RoomClient>()->CurrentRoom();
    }
};

TEST_F(RoomFacts, BotsComeAndGoInTheirTables) {
    using Tables = MultiplayerUtilities;
    // Bot 500 is in no table yet, so both calls must leave the room alone: the count stays 1, for
    // C2.
    Tables::SetBotPlayerScores(500, {});
    Tables::RemoveBot(500);
    EXPECT_EQ(room.Properties().Count(), 1);
    EXPECT_EQ(Tables::GetBotName(500), "");

    Guid profile = Guid::NewGuid();
    BotTables bots(room.Properties());
    bots.Add(500, {"Pike", "east_t1_1", "easy", {.team = 0}, profile});
    bots.Add(501, {"Eel", "west_t1_1", nullptr, {.team = 1}});
    room.SetProperties(bots.Changes());
    Tables::SetBotPlayerScores(501, {.team = 1, .kills = 2});
    Tables::SetBotEquipment(501, {{"SHIP", "west_t1_1"}});
    EXPECT_EQ(Tables::GetBotPlayerScores(501)->kills, 2);
    EXPECT_EQ(Tables::GetBotEquipment(501).At("SHIP"), "west_t1_1");
    EXPECT_EQ(Tables::GetProfileId(500), profile);
    EXPECT_TRUE(Tables::GetProfileId(501).IsEmpty());
    // With one bot in each team the argument decides: 0 gives team 0, 501 gives team 1.
    EXPECT_EQ(Tables::GetRandomBestTeam(0), 0);
    EXPECT_EQ(Tables::GetRandomBestTeam(501), 1);

    Tables::RemoveBot(500);
    game.Get<RoomClient>()->Disconnect(); // the last room still answers
    EXPECT_EQ(Tables::GetBotIds(), List<int32_t>{501});
    // Removal takes the id and the scores but leaves the preset, which still answers for bot 500.
    EXPECT_FALSE(Tables::GetBotPlayerScores(500));
    EXPECT_EQ(Tables::GetBotPreset(500), "easy");
}

TEST_F(RoomFacts, OwnPropertiesArePublishedAgainButNotInTheNextRoom) {
    MultiplayerUtilities::UpdateSlotInfo(room.Me(), {});
    // Without SHIP_SLOTS_COUNT on the player no slot is written; the next line sets it, and the
    // same call then works.
    EXPECT_FALSE(room.Me().Properties().Has("SLOT"));
    MultiplayerUtilities::SetPlayerProperties(room.Me(), {{"SHIP_SLOTS_COUNT", 1}, {"FRAG_SCORE", 2}});
    MultiplayerUtilities::UpdateSlotInfo(room.Me(), {.shipId = 5, .spawned = true});
    // -(1 << 32) sets the upper 32 bits and leaves the lower ones clear; these then hold 2562, or
    // 5 * 512 + 2.
    EXPECT_EQ(room.Me().Properties().At("SLOT"), -(int64_t{1} << 32) + 2562);
    MultiplayerUtilities::ClearPlayerData();
    // This goes past MultiplayerUtilities, so its remembered copy still has 2 and can restore it.
    // SLOT and SHIP_SLOTS_COUNT stay away, as ClearPlayerData dropped them.
    room.Me().SetProperties({{"FRAG_SCORE", nullptr}}); // as a rejoin may lose it
    MultiplayerUtilities::RepublishPlayerProperties();
    EXPECT_EQ(room.Me().Properties(), (rooms::PropertyTable{{"FRAG_SCORE", 2}}));

    for (int battle = 1; battle <= 4; battle++) {
        // Checked before each return, so the offer must come with exactly the fourth one.
        EXPECT_FALSE(PlayerPrefsExtended::GetBool(MultiplayerUtilities::RATING_SHOW_OFFER));
        MultiplayerUtilities::BackToHangar();
    }
    EXPECT_TRUE(PlayerPrefsExtended::GetBool(MultiplayerUtilities::RATING_SHOW_OFFER));

    rooms::Room& next = Enter();
    MultiplayerUtilities::RepublishPlayerProperties();
    EXPECT_EQ(next.Me().Properties().Count(), 0);
}

TEST_F(RoomFacts, TournamentsTakeTheChosenTeam) {
    ExpectError("Team is: 1");
    EXPECT_EQ(GameMode::GetCurrentMode(), RoundType::CAPTURE_THE_POINT);
    engine::Object::Create("First")->Add<TeamHolder>()->SetTean(1);
    Ref<TeamHolder> second = engine::Object::Create("Second")->Add<TeamHolder>();
    game.App().Frames();
    // A second holder is gone once frames have run, which empties the Ref and leaves team 1 of the
    // first in force.
    EXPECT_FALSE(second);
    EXPECT_EQ(GameMode::GetBestTeam(), 0);
    room.SetProperties({{"tournament", true}});
    EXPECT_EQ(GameMode::GetBestTeam(), 1);
}

TEST_F(RoomFacts, OnlyALoneMissionCanBePaused) {
    Ref<GameMode> mode = engine::Object::Create("Mode")->Add<GameMode>();
    auto timeStands = [&] {
        float before = engine::Time::Game;
        game.App().Frames(3);
        return engine::Time::Game == before;
    };
    mode->TQ_Pause(true);
    EXPECT_FALSE(timeStands());
    room.SetProperties({{"C2", static_cast<int>(RoundType::TQ_MISSION)}});
    // Pausing comes first and resuming last, so time runs again at the end.
    for (bool pause : {true, false}) {
        mode->TQ_Pause(pause);
        EXPECT_EQ(timeStands(), pause);
        EXPECT_EQ(mode->TQ_PauseGame, pause);
    }
}

TEST(BattleResults, SettlesMatchesOfWhichNoWordComes) {
    ExpectError("used random to decide who won");
    SteppedGame game({.settings = R"({"UseLocalState": true})"});
    Ref<BattleResults> results = game.Get<BattleResults>();
    int changes = 0;
    results->OnMatchResultReceived.Subscribe([&](const Ref<BattleResult>&) { changes++; });
    for (const char* id : {"told", "silent"})
        SharedLogicCommand::BattleResultsModule::RegisterResult(New<BattleResult>(
            {.MatchId = id, .EndTimestamp = game.Get<SharedTime>()->Now().Ticks(), .submarineId = "east_t1_1"}));
    game.App().Run(1);
    // Only the first word about told counts: the repeat changes nothing, and the unknown id
    // matches no result.
    for (const char* id : {"told", "told", "unknown"}) results->OnRoomClosed(id, true);
    EXPECT_EQ(changes, 1);
    BattleResult &told = *results->AllResults()[0], &silent = *results->AllResults()[1];
    EXPECT_TRUE(results->MatchWasFinished(told) && told.Win);
    EXPECT_FALSE(results->MatchWasFinished(silent));
    // Eleven minutes past its end, asking is enough to settle the match: MatchWasFinished closes
    // it and draws the winner at random, hence the expected error and no check of Win.
    silent.EndTimestamp -= 11 * 60 * TimeSpan::TicksPerSecond;
    EXPECT_TRUE(results->MatchWasFinished(silent) && silent.RoomClosed);
}

TEST(SensorView, SwapsMaterialsAndFogAndBack) {
    engine::Headless app;
    engine::Fog::Mode = engine::FogMode::Linear;
    auto level = engine::Templates::FromText(R"(<object name="Level"><ZYV_Scene/><Camera/><QEL_Camera/>
        <MeshHolder mesh="cube"/><MeshRenderer material="chest"/><QEL_Terrain radarMaterial="chest_epic" renderList="#/"/></object>)")
                     ->Copy();
    Ref<engine::Renderer> ground = level->Find<engine::Renderer>();
    Ref<engine::Material> usual = ground->SharedMaterial;
    ZYV_Scene::instance->OnSensorModeChanged(true);
    QEL_Camera::instance->SetSensorMode(true);
    EXPECT_NE(ground->SharedMaterial, usual);
    EXPECT_EQ(engine::Fog::Mode, engine::FogMode::Off);
    EXPECT_EQ(level->Find<engine::Camera>()->clear, engine::ClearKind::Colour);
    // Telling the scene alone is enough to bring back both the material and the fog mode.
    ZYV_Scene::instance->OnSensorModeChanged(false);
    EXPECT_EQ(ground->SharedMaterial, usual);
    EXPECT_EQ(engine::Fog::Mode, engine::FogMode::Linear);
}

} // namespace roomfactstest
