/*
 * Takes a request for a battle from connecting, through finding or making a room, to loading the
 * level. StartGameMode connects, and OnConnected then chooses between an offline room, the party's
 * room, a new room and a random search. A search that finds nothing ends in a new room as well.
 * The server's message to load, or the offline path directly, leads to StartLoading, which reads
 * the level from the room's properties. The stage tells which replies still count, so it has to be
 * set before any call that may answer.
 */
#include "game/battle/launch/ConnectAndJoinRandom.h"

#include "engine/core/Frame.h"
#include "engine/maths/Random.h"
#include "game/analytics/GameStatistics.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/core/Company.h"
#include "game/core/Utilities.h"
#include "game/core/switches/DebugMenuController.h"
#include "game/core/switches/DebugParameters.h"
#include "game/kit/framework/GenericStatusMessage.h"
#include "game/kit/framework/MessageBoxScreen.h"
#include "game/net/rooms/PhotonServerUtils.h"
#include "game/services/VelkarisConfig.h"
#include "game/social/party/IBattleParty.h"
#include "sharedlogic/modules/PlayerIdentity.h"
#include "sharedlogic/modules/RuzivevedoModule.h"

#include <imgui.h>

COMPONENT(ConnectAndJoinRandom)

namespace {

// Searching and creating share this lobby; if they differed, a search would not find the rooms
// made here.
constexpr const char* SearchLobby = "SubLobby";
constexpr int PlayersInRoom = 8;
constexpr int CloseRoomAt = 3; // seconds before the level loads
// Lower limit, in seconds, for the configured time; the fast time for newbies is not held to it.
constexpr int ShortestMatchmaking = 4;

// Without its version; null for round types that have none.
String PluginOf(RoundType roundType) {
    switch (roundType) {
    case RoundType::TQ_TEAMDEATHMATCH: return "TavrinTdmPlugin:";
    case RoundType::TQ_SURVIVAL: return "TavrinSurvivalPlugin:";
    case RoundType::CAPTURE_THE_POINT: return "TavrinCtpPlugin:";
    case RoundType::SP_ESCORT: return "TavrinEscortPlugin:";
    case RoundType::SP_GUARD: return "TavrinGuardPlugin:";
    case RoundType::SP_SKIRMISH:
    case RoundType::SP_BOSSFIGHT: return "TavrinSkirmishPlugin:";
    case RoundType::SP_STEALTH: return "TavrinStealthPlugin:";
    case RoundType::MP_GRABPOINTS: return "TavrinGrabPointsPlugin:";
    // MakeRoomOptions leaves a null name as it is and adds no version to it.
    default: return nullptr;
    }
}

void LeaveRoomWithoutLevel() {
    auto client = ContainerHolder::Get().Resolve<RoomClient>();
    if (!client || !client->CurrentRoom()) return;
    Keldrath::GameStatistics::OnBattleLeave("ToHangarInNotLoadedAddressables");
    MultiplayerUtilities::BackToHangar();
    client->Leave();
    client->Disconnect();
    // StartLoading has paused the queue, and no level has come that could resume it.
    client->RunQueue(true);
    Keldrath::GenericStatusMessage::ShowBriefly(
        ContainerHolder::Get().Resolve<ILocalization>()->Get("level_not_loaded"));
}

// The second function undoes the first and also drops the request, whose fields are static and
// would outlive the component.
const engine::AppPart lobbyPart(
    "matchmaking", [] { Utilities::OnLevelNotLoaded.Subscribe(&LeaveRoomWithoutLevel); },
    [] {
        Utilities::OnLevelNotLoaded.Clear();
        ConnectAndJoinRandom::ForgetRequest();
    });

} // namespace

void ConnectAndJoinRandom::ForgetRequest() {
    RoomId = GameModeDefId = CampaignMissionId = _levelName = _additiveScene = nullptr;
    LastBattleFriendsCount = 0;
    ConnectionInProgress = false;
}

void ConnectAndJoinRandom::OnStarted() {
    RegistredPunBehaviour::OnStarted();
    _photonServerMessageHandler->OnServerMessage.Subscribe(this, &ConnectAndJoinRandom::OnServerMessage);
    DebugMenu::DebugMenuController::Instance().AddMenuTab(
        "Network", +[] {
            if (ImGui::Button("Disconnect")) ContainerHolder::Get().Resolve<RoomClient>()->Disconnect();
        });
}

// ---- requests

void ConnectAndJoinRandom::StartWaitingForPlayers(RoundType roundType, const String& levelName,
                                                  const String& gameModeDefId, const String& missionScene,
                                                  const String& campaignMissionId, const Ref<IBattleParty>& party) {
    // StopWaitingForPlayers takes this back.
    if (_friendsClient) _friendsClient->SetInBattle(true);
    _friendRoom = party;
    GameModeDefId = gameModeDefId;
    CampaignMissionId = campaignMissionId;
    _levelName = levelName;
    // Null becomes an empty string, so the room's property holds a string in either case.
    _additiveScene = missionScene.IsNull() ? String("") : missionScene;
    // Has to come last: with a connection already up, this goes straight on to OnConnected, which
    // reads the fields set above.
    StartGameMode(roundType, false);
}

void ConnectAndJoinRandom::Tutorial(RoundType roundType, const String& levelName) {
    _levelName = levelName;
    _additiveScene = "";
    StartGameMode(roundType, true);
}

void ConnectAndJoinRandom::QuickNetworkGame(const String&) { throw Error("QuickNetworkGame is not implemented"); }

void ConnectAndJoinRandom::StartGameMode(RoundType roundType, bool tutorial) {
    Log::Info("Requested round type: {}", EnumText(roundType));
    _requestedRoundType = roundType;
    // OnConnected ignores any report outside this stage, so it must be set before the direct call
    // below.
    _stage = Stage::Connecting;
    _rooms->SetOffline(tutorial);
    // An earlier load may have left the queue paused, and then no reply would get through.
    _rooms->RunQueue(true);
    if (!tutorial) ConnectionInProgress = true;
    // Offline or already connected, there is no report to wait for, so the next step is called by
    // hand.
    if (tutorial || _rooms->GetState() == rooms::State::Connected) return OnConnected();
    _rooms->Connect(_config->PhotonServerAddress, static_cast<uint16_t>(_config->PhotonServerPort),
                    _config->PhotonServerVersion, Guid::NewGuid().ToString());
}

void ConnectAndJoinRandom::StopWaitingForPlayers() {
    if (_stage == Stage::Loading) return; // too late: the level needs its room
    if (_friendsClient) _friendsClient->SetInBattle(false);
    if (_friendRoom && _friendRoom->ImHost()) _friendRoom->SetPhotonRoomId(nullptr); // guests cannot follow there now
    // Set before disconnecting, so that a report of the lost room finds the request over and
    // ShowError opens no box.
    _stage = Stage::Idle;
    _failSafeRoomCR.Stop();
    Disconnect();
    ConnectionInProgress = false;
}

void ConnectAndJoinRandom::Disconnect() { _rooms->Disconnect(); }

// ---- who fits

int ConnectAndJoinRandom::GetShipTier() const {
    return _ruzivevedoModule->GetSubmarineDef(_ruzivevedoModule->GetActiveSubmarine()->ItemId)->Tier;
}

int ConnectAndJoinRandom::GetPlayerLevel() { return Utilities::GetPlayerLevel(); }

int ConnectAndJoinRandom::MatchmakingTime() const {
    // The cast cuts off fractions before the limit applies: 7.9 gives 7, and 2.5 gives 4.
    return Newbie() ? MatchmakingTimeFast : std::max(ShortestMatchmaking, static_cast<int>(_config->MatchmakingTime));
}

String ConnectAndJoinRandom::GetRoomQuery() const {
    return GetRoomQuery(GetShipTier(), GetPlayerLevel(), _requestedRoundType, _config->PhotonServerVersion);
}

// Builds the filter for rooms that suit the player. Tiers may differ by one and do not go below 1,
// so tier 5 accepts 4 to 6 and tier 1 accepts 1 to 2. Round type, newbie flag and version must
// match exactly. Each key used here has to be among the listed keys in MakeRoomOptions.
String ConnectAndJoinRandom::GetRoomQuery(int shipTier, int playerLevel, RoundType roundType, const String& version) {
    auto between = [](const char* key, int low, int high) {
        return Format("{0} >= {1} AND {0} <= {2}", key, low, high);
    };
    // Below level 10 the range is narrower: level 8 looks up to 10, level 12 up to 17. The lower
    // end stops at NonNewbieLevel, which keeps newbies' rooms out.
    int spread = playerLevel < 10 ? 2 : 5;
    // From level 20 there is no upper limit, only a lower one: level 20 accepts levels above 19,
    // level 30 those above 25.
    String levels = playerLevel > 19
                        ? Format("{} > {}", qiPlayerLevel, std::max(19, playerLevel - spread))
                        : between(qiPlayerLevel, std::max(NonNewbieLevel, playerLevel - spread), playerLevel + spread);
    // Quotes in the version are doubled, so that they cannot end the quoted value early.
    return Format("{} AND {} AND {} = {} AND {} = {} AND {} = \"{}\"",
                  between(qiTier, std::max(1, shipTier - 1), shipTier + 1), levels, qiRoundType,
                  static_cast<int>(roundType), qiNewbie, playerLevel < NonNewbieLevel ? 1 : 0, qsPhotonVersion,
                  version.Replace("\"", "\"\""));
}

// Missions and survival. The grab event has a definition too, but is a team battle.
bool ConnectAndJoinRandom::IsForOnePlayer() const {
    return (!GameModeDefId.IsNullOrEmpty() && _requestedRoundType != RoundType::MP_GRABPOINTS) ||
           _requestedRoundType == RoundType::TQ_SURVIVAL;
}

// ---- finding a room

void ConnectAndJoinRandom::OnConnected() {
    // Drops a report that arrives after the player has stopped waiting.
    if (_stage != Stage::Connecting) return;
    _stage = Stage::Waiting;
    _rooms->BackgroundTimeout = 10'000;
    if (_rooms->IsOffline()) return StartOffline();
    LastBattleFriendsCount = _friendRoom ? static_cast<int>(_friendRoom->LoadedLevels().size()) : 0;
    // The party's host makes the room and guests follow by its name; neither goes through the
    // search.
    if (_friendRoom) return _friendRoom->ImHost() ? CreateRoom() : _rooms->Join(_friendRoom->GetPhotonRoomId());
    if (IsForOnePlayer() || Newbie()) return CreateRoom();
    String filter = GetRoomQuery();
    Log::Info("MM query: {}", filter);
    // When nothing fits, the answer arrives in OnJoinFailed, which makes a room with the same
    // request.
    _rooms->JoinRandom(SearchLobby, filter, PlayersInRoom);
}

// No plug-in says when to load, and the report that the room is joined waits behind the paused queue.
void ConnectAndJoinRandom::StartOffline() {
    LastBattleFriendsCount = 0;
    // The room must be there as soon as this returns, since both calls below read it.
    _rooms->Create(MakeRoomOptions());
    TakePlaceInRoom();
    StartLoading();
}

void ConnectAndJoinRandom::OnJoinFailed(rooms::JoinRequest request, const String& reason) {
    if (_stage != Stage::Waiting) return;
    if (request == rooms::JoinRequest::Random) return CreateRoom();
    // For a guest, a missing or closed room means that the leader has called the battle off, so a
    // brief notice replaces the error box. Joining by name is asked for only with a party, which
    // is why _friendRoom can be read here.
    if (request == rooms::JoinRequest::ByName && (reason == "no_room" || reason == "closed")) return OnCalledOff();
    if (request == rooms::JoinRequest::ByName) Log::Error("Cant join room {}.", _friendRoom->GetPhotonRoomId());
    ShowError(reason);
}

void ConnectAndJoinRandom::CreateRoom() {
    // A guest must not open a room of its own, or the party would be split.
    if (_friendRoom && !_friendRoom->ImHost()) {
        Log::Error("Cant join room {}.", _friendRoom->GameSpecificData());
        return ShowError(nullptr);
    }
    rooms::RoomOptions options = MakeRoomOptions();
    if (_friendRoom) { // found by its name alone
        // The name is chosen here and not left to the server, so that the party can be told it
        // before the room is created.
        options.name = Guid::NewGuid().ToString();
        _friendRoom->SetPhotonRoomId(options.name);
        options.properties.Set("roomId", options.name);
        options.properties.Set("partySize", LastBattleFriendsCount); // the plug-in waits for no more
        // Random searches filter by keys that are no longer listed here, and look in another
        // lobby, so strangers do not end up in a party's room.
        options.listedKeys = {"roomId"};
        options.lobby = "";
    }
    _rooms->Create(options);
}

// Describes the room for whoever creates it. The properties carry the creator's choices to those
// who join, and StartLoading takes level and scene from them. The listed keys are the ones that
// GetRoomQuery filters by, so a change to one needs a change to the other.
rooms::RoomOptions ConnectAndJoinRandom::MakeRoomOptions() const {
    int tier = GetShipTier(), level = GetPlayerLevel(), newbie = Newbie() ? 1 : 0;
    Log::Info("MM room props: ship_tier={}, player_lvl={}, newbie={}, version={}, round_type={}", tier, level, newbie,
              _config->PhotonServerVersion, EnumText(_requestedRoundType));
    String plugin = PluginOf(_requestedRoundType);
    return {.lobby = SearchLobby,
            .maxPlayers = PlayersInRoom,
            .properties = {{qiTier, tier},
                           {qiRoundType, _requestedRoundType},
                           {qiNewbie, newbie},
                           {qsPhotonVersion, _config->PhotonServerVersion},
                           {qiPlayerLevel, level},
                           {"level", _levelName},
                           {additiveScene, _additiveScene},
                           {campaignMissionIdString, CampaignMissionId},
                           {"matchmakingTime", MatchmakingTime()},
                           {RandomSeedKey, engine::Random::Shared().Range(INT32_MIN, INT32_MAX)},
                           {"botsDisabled", !DebugParameters::SpawnBots}},
            .listedKeys = {qiTier, qiRoundType, qiNewbie, qsPhotonVersion, qiPlayerLevel},
            .plugin = plugin.IsNull() ? plugin : plugin + _config->PhotonPluginVersion};
}

// ---- waiting in it

void ConnectAndJoinRandom::OnRoomCreated() {
    // A battle for one player is closed at once, before anyone else can come in.
    if (IsForOnePlayer()) CloseRoom();
    OnRoomReady(_rooms->CurrentRoom()->Name());
}

void ConnectAndJoinRandom::OnRoomJoined() {
    TakePlaceInRoom();
    PhotonServerUtils::SendMessageToServer(
        {.Reconnected = New<VelkarisPlugin::DataTypes::Reconnected>({.LastSeenCommandNo = -1})});
    FailSafeCloseRoom();
}

// Shared by the report of joining and the offline path, which does not wait for that report. A
// current room must exist.
void ConnectAndJoinRandom::TakePlaceInRoom() {
    RoomId = _rooms->CurrentRoom()->Name();
    Log::Info("Joined Room: {}", RoomId);
    _rooms->SetName(_playerIdentity->PlayerName());
}

void ConnectAndJoinRandom::CloseRoom() {
    // The room may be gone by the time a timer or message leads here. The check on the flags also
    // spares repeated requests, as the countdown calls this again for each message from 3 seconds
    // down.
    rooms::Room* room = _rooms->CurrentRoom();
    if (room && (room->IsOpen() || room->IsVisible())) room->SetFlags(false, false);
}

// In case the plug-in's countdown never comes.
void ConnectAndJoinRandom::FailSafeCloseRoom() {
    // Joining again replaces the old timer, which could otherwise close the new room too early.
    _failSafeRoomCR.Stop();
    _failSafeRoomCR = StartRoutine(CloseRoomLater());
}

engine::Routine ConnectAndJoinRandom::CloseRoomLater() {
    // Three seconds before the configured end: 10 gives a wait of 7. A time of 3 or less gives
    // 0.1, so the wait never becomes negative.
    co_await engine::RealSeconds(std::max(_config->MatchmakingTime - CloseRoomAt, 0.1f));
    CloseRoom();
}

void ConnectAndJoinRandom::OnServerMessage(const PhotonServerMessageHandler::Message& message) {
    if (const auto& countdown = message.SetMatchmakingRemainTime) {
        if (countdown->Time <= CloseRoomAt) CloseRoom();
        Log::Info("Matchmaking timer: {}", countdown->Time);
    } else if (message.LoadLevel) {
        StartLoading();
    }
}

void ConnectAndJoinRandom::StartLoading() {
    const rooms::PropertyTable& room = _rooms->CurrentRoom()->Properties();
    // From here on StopWaitingForPlayers refuses, and join failures that come late are ignored.
    _stage = Stage::Loading;
    _rooms->RunQueue(false);                             // until the level is there to hear what comes
    _levelName = room.GetOr("level", "").Or(String("")); // whoever made the room has drawn it
    Utilities::LoadScene(_levelName, room.GetOr(additiveScene, "").Or(String("")));
    StartRoutine(ReportLoading());
}

engine::Routine ConnectAndJoinRandom::ReportLoading() {
    co_await engine::EndOfFrame();
    // Cleared once the frame has ended; after this, OnRoomLeft no longer reports a lost room as a
    // failed connection.
    ConnectionInProgress = false;
    OnBeginLoading();
}

// ---- failures

void ConnectAndJoinRandom::OnConnectFailed(const String& cause) {
    Log::Error("Cause: {}", cause);
    ShowError(cause);
}

void ConnectAndJoinRandom::OnDisconnected() {
    if (_rooms->GetState() == rooms::State::Disconnected) OnRoomLeft(); // else it is the end of an earlier request
}

void ConnectAndJoinRandom::OnRoomLeft() {
    _failSafeRoomCR.Stop();
    Log::Info("Left room");
    // Leaving on purpose or after loading has begun is no failure and needs no message.
    if (!ConnectionInProgress) return;
    // If the server is still connected, just the room has ended, which for a party counts as
    // called off. Without a connection it is an error.
    if (_friendRoom && _rooms->GetState() == rooms::State::Connected) return OnCalledOff();
    ShowError(nullptr);
}

// The party's leader has cancelled, and all are together again.
void ConnectAndJoinRandom::OnCalledOff() {
    // Both callers come here with a party, so _friendRoom is used without a check.
    if (_stage != Stage::Waiting) return;
    _friendRoom->SetPhotonRoomId(nullptr); // or the next press would search there again
    OnError();
    Keldrath::GenericStatusMessage::ShowBriefly(_localization->Get("party_search_cancelled"));
}

// The most telling reason wins: a host that has ended, then a named host that does not answer.
// Anything else gives the general text, with the cause in brackets if there is one.
String ConnectAndJoinRandom::ReasonOf(const String& cause) const {
    if (_rooms->HasHostEnded()) return _localization->Get("host_has_ended");
    if (cause == "no_answer" && !Company::Host.IsNull())
        return _localization->Format("host_does_not_answer", {Company::Host});
    String text = _localization->Get("disconnected");
    return cause.IsNull() ? text : Format("{} ({})", text, cause);
}

void ConnectAndJoinRandom::ShowError(const String& cause) {
    if (std::exchange(_stage, Stage::Idle) == Stage::Idle) return; // one box a request
    // The stage is idle already while the box is open, but OnError waits until the player presses
    // the button.
    Keldrath::MessageBoxScreen::Show({.Caption = _localization->Get("connection_error"),
                                      .Description = ReasonOf(cause),
                                      .ButtonALabel = _localization->Get("SaveConflictOK"),
                                      .ButtonAAction = Bound(this, [this] { OnError(); })});
}
