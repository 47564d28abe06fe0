/*
 * Gives the campaign missions their shared steps: finding the room's difficulty row and its bots,
 * telling the plug-in about the mission, spawning a wave, and turning the end of the match into a
 * result and a banner text. A derived mode takes a wave's rows from BeginWave, hands them to
 * SpawnBots, and decides through IsVictory which ends are won.
 */
#include "game/battle/modes/missions/MissionGameMode.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/templates/Templates.h"
#include "game/battle/controls/PlayerInput.h"
#include "game/battle/hud/controls/UIPlayerControls.h"
#include "game/battle/launch/ConnectAndJoinRandom.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/player/PlayerController.h"
#include "game/core/EventManager.h"
#include "game/core/Tag.h"
#include "game/net/rooms/PhotonServerUtils.h"
#include "sharedlogic/tables/Definitions.h"

COMPONENT(MissionGameMode, BASE(VersusBotsGameMode))

void MissionGameMode::OnStarted() {
    VersusBotsGameMode::OnStarted();
    // CallRegisterPlayerLoaded reads this row without a check, so the mode must have started
    // before it is called.
    _currentMissionVariationDef = RoomsMission();
}

Ref<S::CampaignMissionsDifficultyDef> MissionGameMode::RoomsMission() {
    const rooms::Value& id = MultiplayerUtilities::RoomProperties().At(ConnectAndJoinRandom::campaignMissionIdString);
    return Service<Definitions>()->CampaignMissionsDifficultyDefDict.At(id.As<String>());
}

MissionGameMode::BotRows MissionGameMode::MissionBots() {
    // RemoveAll works on a copy, because the table itself is shared and has to keep the rows of
    // the other missions.
    BotRows rows = Service<Definitions>()->CampaignBotsDefs.Copy();
    rows.RemoveAll([id = RoomsMission()->Id](const auto& row) { return row->MissionDifficultyId != id; });
    return rows;
}

List<float> MissionGameMode::WaveMarks() {
    List<float> marks;
    // The marks keep the order in which they first occur in the table and are not sorted. Rows
    // with 0, 0, 50, 50 and 80 give 0, 50 and 80.
    for (const Ref<S::CampaignBotsDef>& row : MissionBots())
        if (!marks.Contains(row->WaveSpawnProgress)) marks.Add(row->WaveSpawnProgress);
    return marks;
}

Ref<engine::Object> MissionGameMode::LoadPanel(const String& panelClass) {
    return engine::Templates::Read("Screens/" + panelClass)
        ->Copy({.parent = TagRegistry::GetObjectByTag("GameModeUI")});
}

void MissionGameMode::CallRegisterPlayerLoaded() {
    // Once the match runs, the level is not reported as loaded again, so the round and mission
    // times are not sent a second time.
    if (MatchIsStarted() || MultiplayerUtilities::IsOffline()) return;
    SendLevelLoaded(_currentMissionVariationDef->RoundTime, _currentMissionVariationDef->MissionTime);
}

void MissionGameMode::SendMissionInfo(int specialObjectViewId, const List<float>& wavesProgress) {
    PhotonServerUtils::Send(&ClientMessage::CampaignMissionInfo,
                            {.SpecialObjectPhotonViewId = specialObjectViewId, .WavesProgress = wavesProgress});
}

MissionGameMode::BotRows MissionGameMode::BeginWave(int wave) {
    // Set before the rows are handed out, so that bots spawned from them find the spawn list of
    // their own wave. A wave without rows gives an empty list but still becomes the current one.
    _currentSpawnpointsListIndex = wave;
    BotRows rows = MissionBots();
    rows.RemoveAll([wave](const auto& row) { return row->Wave != wave; });
    return rows;
}

void MissionGameMode::SpawnBots(const BotRows& rows, bool specialShipHasOwnId) {
    List<int32_t> viewIds, teams;
    for (const Ref<S::CampaignBotsDef>& row : rows) {
        // The fixed id goes to each special ship among the rows when the caller asks for it, so
        // there may be only one in such a wave. Other bots take the next free id.
        viewIds.Add(specialShipHasOwnId && row->IsSpecialShip ? SPECIAL_SHIP_PHOTON_VIEWID : TakeBotViewId());
        teams.Add(row->Team);
        MultiplayerUtilities::AddCampaignBot(viewIds.Last(), *row);
    }
    // The lists run in parallel: the id and the team at one index belong to the same bot.
    ReportWave(viewIds, teams);
}

void MissionGameMode::OnFinishMatchServerMessage(const VelkarisPlugin::DataTypes::FinishMatch& message) {
    // An end without a type counts as lost, and the null test keeps it away from IsVictory.
    bool won = !message.BattleEndType.IsNull() && IsVictory(message.BattleEndType);
    FinishWith(won ? Keldrath::MatchResult::WIN : Keldrath::MatchResult::LOSE);
    Log::Info("{} : OnServerMessage() - message.FinishMatch. MatchResult: {}, BattleEndType: {} Time: {}", ClassName(),
              EnumText(_matchResult), message.BattleEndType, engine::Time::Game);
}

// An end that is neither a sunk ship nor the timer gets the text about the player's boat.
String MissionGameMode::DefeatReason() const {
    String end = _battleEndType.ToUpper();
    return end == "BY_SHIP_KILL" ? "mission_lost_ship" : end == "BY_TIMER" ? "mission_lost_time" : "mission_lost_boat";
}

// No result follows, so the banner says why. Who has not tried the autopilot learns of it, too.
String MissionGameMode::DefeatAdvice() const {
    // A mode that registers defeats as well needs no such advice and gets an empty text.
    if (ShouldRegisterResult(false)) return "";
    const Ref<PlayerController>& player = PlayerController::GlobalPlayer;
    Ref<UIPlayerControls> controls = player ? player->Find<PlayerInput>()->PlayerUi : nullptr;
    // Touch players count as knowing it, since the other text names a key. Without a player or
    // controls, the autopilot counts as untried.
    bool knowsIt = engine::Input::ByFinger || (controls && controls->GetAutopilotTime() > 0);
    return knowsIt ? "mission_unpaid" : "mission_unpaid_autopilot"; // which names its key
}

void MissionGameMode::OnResultsCalled() { EventManager::TriggerEvent("CampaignMissionEnd"); }
