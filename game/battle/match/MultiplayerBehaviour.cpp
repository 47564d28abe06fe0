/*
 * Turns the properties of the joined room into a running battle with a mode and a vessel for the
 * local player. OnCreated reads the room, OnStarted adds the mode that the round type asks for,
 * and OnRoomJoined then creates the vessel, once, even if the room is joined again. A level opened
 * without a connection takes another path, offline or through a development room, and gets its
 * vessel from the same OnRoomJoined. GameMode steers the later answers too: match time, points and
 * what a new master must send. The event registers keep what was already handled, so that repeats
 * can be recognised.
 */
#include "game/battle/match/MultiplayerBehaviour.h"

#include "engine/maths/Random.h"
#include "engine/templates/Templates.h"
#include "game/analytics/GameStatistics.h"
#include "game/battle/cameras/JX_GameSceneInitial.h"
#include "game/battle/launch/ConnectAndJoinRandom.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/match/TdmGameMode.h"
#include "game/battle/modes/capture/CtpGameMode.h"
#include "game/battle/modes/capture/LevelParameters.h"
#include "game/battle/modes/grab/GrabPointsController.h"
#include "game/battle/modes/grab/GrabPointsGameMode.h"
#include "game/battle/modes/missions/BossfightGameMode.h"
#include "game/battle/modes/missions/EscortGameMode.h"
#include "game/battle/modes/missions/GuardGameMode.h"
#include "game/battle/modes/missions/SkirmishGameMode.h"
#include "game/battle/modes/missions/StealthGameMode.h"
#include "game/battle/modes/survival/SurviveGameMode.h"
#include "game/battle/rewards/Currency.h"
#include "game/core/Utilities.h"
#include "game/net/rooms/NetworkView.h"
#include "game/net/rooms/PhotonServerUtils.h"
#include "game/services/VelkarisConfig.h"
#include "game/services/gameserver/SharedTime.h"

COMPONENT(MultiplayerBehaviour, FIELD(OfflineMode), FIELD(DevelopementVersion), FIELD(RespawnCurrencyCost),
          FIELD(GameMode))

namespace {

constexpr int TeamBattleTime = 480;    // seconds
constexpr int WorryingSilence = 2'000; // milliseconds

Ref<GameModeBase> AddModeOf(RoundType round, engine::Object& owner) {
    switch (round) {
    case RoundType::TQ_TEAMDEATHMATCH: return owner.Add<TdmGameMode>();
    case RoundType::TQ_SURVIVAL: return owner.Add<SurviveGameMode>();
    case RoundType::CAPTURE_THE_POINT: return owner.Add<CtpGameMode>();
    case RoundType::SP_ESCORT: return owner.Add<EscortGameMode>();
    case RoundType::SP_GUARD: return owner.Add<GuardGameMode>();
    case RoundType::SP_SKIRMISH: return owner.Add<SkirmishGameMode>();
    case RoundType::SP_BOSSFIGHT: return owner.Add<BossfightGameMode>();
    case RoundType::SP_STEALTH: return owner.Add<StealthGameMode>();
    case RoundType::MP_GRABPOINTS: return owner.Add<GrabPointsGameMode>();
    default: return owner.Add<GameModeBase>();
    }
}

} // namespace

// ---- the start

void MultiplayerBehaviour::OnCreated() {
    // Leaves before _instance is set, so Instance() stays empty and other code sees no battle.
    if (!_rooms) return Owner().SetActive(false); // the level is only looked at, without the game
    _instance = this;
    if (rooms::Room* room = _rooms->CurrentRoom()) ReadRoom(*room); // for those who start before this one
    engine::Templates::Load("IngameCanvas")->Copy();
    _levelParameters = Find<LevelParameters>();
    _grabLevelParameters = Find<GrabPointsController>();
}

void MultiplayerBehaviour::OnStarted() {
    RegistredPunBehaviour::OnStarted();
    if (_rooms->GetState() == rooms::State::Disconnected) {
        StartWithoutMatchmaking();
    } else {
        // The mode goes in before OnRoomJoined creates the vessel, because vessels look for
        // Service<GameModeBase>.
        if (_rooms->CurrentRoom()) AddGameMode();
        OnRoomJoined();
    }
    StartObserverScreen(true);
    _sharedTime->SetSuspend(true);
}

void MultiplayerBehaviour::OnDestroyed() {
    _instance = nullptr;
    StopReconnecting();
    // Ends the suspension that OnStarted began, so it lasts no longer than this component. The
    // service is tested first because this also runs when OnCreated gave up early.
    if (_sharedTime) _sharedTime->SetSuspend(false);
}

// A missing mission id becomes an empty String. A round type that cannot be converted becomes
// NONE, for which AddModeOf takes its default, the plain GameModeBase.
void MultiplayerBehaviour::ReadRoom(const rooms::Room& room) {
    campaignMissionId = room.Properties().GetOr(ConnectAndJoinRandom::campaignMissionIdString, nullptr).Or(String());
    GameMode = room.Properties().GetOr(ConnectAndJoinRandom::qiRoundType, 0).Or(RoundType::NONE);
    Utilities::SetRoundType(GameMode);
}

void MultiplayerBehaviour::AddGameMode() {
    _gameModeBase = AddModeOf(GameMode, Owner());
    if (GameMode != RoundType::MP_GRABPOINTS) return;
    _grabLevelParameters->SetEnabled(true);
    // Replaces the default of 15 seconds, so this mode allows no time for a reconnection.
    ReconnectTimeout = 0;
}

void MultiplayerBehaviour::OnRoomJoined() {
    // Stands before the test so that a rejoin sends the parameters again too; only the vessel is
    // limited to one creation.
    SendCpParameters();
    if (PlayerWasCreated) return;
    _rooms->RunQueue(true);
    CreatePlayerObject();
    PlayerWasCreated = true;
}

// The one before may have been lost before it told the plug-in what only the master may. Told twice, it takes the
// first.
void MultiplayerBehaviour::OnMasterChanged(rooms::Player&) {
    // A room joined from a directly loaded level has no mode, so there is no plug-in to tell.
    if (!_gameModeBase) return;
    SendCpParameters();
    if (GameMode == RoundType::MP_GRABPOINTS) _grabLevelParameters->SendWaveTable();
}

void MultiplayerBehaviour::SendCpParameters() const {
    // Empty when the level has no parameters or those of another kind. Together with the tests for
    // mode and master, this lets every caller call without checking first: on other clients and in
    // other modes nothing is sent.
    auto level = _levelParameters.As<CpLevelParameters>();
    if (!level || GameMode != RoundType::CAPTURE_THE_POINT || !MultiplayerUtilities::IsMasterClient()) return;
    auto parameters = New<VelkarisPlugin::DataTypes::CapturePointParameters>({.CaptureSpeed = level->CaptureSpeed,
                                                                              .RecaptureSpeed = level->RecaptureSpeed,
                                                                              .ReleaseSpeed = level->ReleaseSpeed,
                                                                              .CapturePoints = level->CapturePoints});
    PhotonServerUtils::SendMessageToServer({.CapturePointParameters = parameters});
}

void MultiplayerBehaviour::CreatePlayerObject() {
    const Vec3 farAway(9999, 9999, 9999); // until it gets its spawn point
    // Offline the vessel is a plain local copy with the fixed view id 300; online the room creates
    // it, so that it gets a view there. With neither, no vessel is made.
    if (OfflineMode)
        engine::Templates::Load("PlayerVK")
            ->Copy({.position = farAway, .before = NetworkView::Numbered(OfflinePlayerViewId)});
    else if (rooms::Room* room = _rooms->CurrentRoom())
        room->CreateView("PlayerVK", {farAway, Quat()});
}

void MultiplayerBehaviour::StartObserverScreen(bool showStatusInterface) {
    if (JX_GameSceneInitial::Instance) JX_GameSceneInitial::Instance->StartRandomObserve(showStatusInterface);
}

// ---- a level that a developer has loaded directly: no mode, and a room without a plug-in

void MultiplayerBehaviour::StartWithoutMatchmaking() {
    _rooms->RunQueue(true);
    _rooms->SetOffline(OfflineMode);
    if (OfflineMode) return OnRoomJoined();
    // Tells OnConnected to watch the lobby. Without this mark, a reconnection during an ordinary
    // battle would do so as well.
    _startedDirectly = true;
    auto config = ContainerHolder::Get().Resolve<VelkarisConfig>();
    // Subscribed before Connect, so the first list of rooms cannot arrive unheard.
    _rooms->OnRoomList.Subscribe(this, &MultiplayerBehaviour::JoinDevelopmentRoom);
    _rooms->Connect(config->PhotonServerAddress, static_cast<uint16_t>(config->PhotonServerPort), DevelopementVersion,
                    Guid::NewGuid().ToString());
}

void MultiplayerBehaviour::OnConnected() {
    if (_startedDirectly) _rooms->WatchLobby("");
}

void MultiplayerBehaviour::JoinDevelopmentRoom(const List<rooms::RoomInfo>& listed) {
    // Only the first list counts: a later one would join or create a second room.
    _rooms->OnRoomList.Unsubscribe(this);
    _rooms->SetName("Developer");
    if (!listed.IsEmpty()) {
        Log::Error("JOIN");
        return _rooms->JoinRandom("", "", rooms::RoomOptions().maxPlayers);
    }
    // Nothing is listed, so this client opens the room itself. No room was read on this path, so
    // GameMode and campaignMissionId are the component's own values. The level limit is inclusive:
    // a player of level 8 gives 1, one of level 9 gives -1.
    _rooms->Create({.name = Format("DevServer{}", engine::Random::Shared().Range(1, 9999)),
                    .properties = {{"serverIdx", "-1"},
                                   {"level", Utilities::GetLoadSceneName()},
                                   {"diff", Utilities::GetPlayerLevel() <= 8 ? 1 : -1},
                                   {"prop", GameMode},
                                   {ConnectAndJoinRandom::campaignMissionIdString, campaignMissionId}},
                    .listedKeys = {"serverIdx", "level", "diff", "prop", "addictiveLevel"}});
}

// ---- what others ask

int MultiplayerBehaviour::MatchTime() const {
    // Team deathmatch takes 480 seconds whatever the level says. Capture and grab ask their level
    // component and fall back to 600 when the scene has none; the other modes, survival apart,
    // take 600.
    switch (GameMode) {
    case RoundType::TQ_TEAMDEATHMATCH: return TeamBattleTime;
    case RoundType::TQ_SURVIVAL: return 0;
    case RoundType::CAPTURE_THE_POINT: return _levelParameters ? _levelParameters->MatchTime : DEFAULT_MATCHTIME;
    case RoundType::MP_GRABPOINTS: return _grabLevelParameters ? _grabLevelParameters->MatchTime() : DEFAULT_MATCHTIME;
    default: return DEFAULT_MATCHTIME;
    }
}

// The three numbers are for the first half, the second half and the last minute, so by default a
// kill brings 6, then 9, then 12. Grab has its own table, and the default covers a level without
// parameters.
List<int32_t> MultiplayerBehaviour::PointsPerKill() const {
    static const List<int32_t> DEFAULT_POINTS_PER_KILL{6, 9, 12};
    if (GameMode == RoundType::MP_GRABPOINTS)
        return _grabLevelParameters ? _grabLevelParameters->PointsPerKill() : DEFAULT_POINTS_PER_KILL;
    return _levelParameters ? _levelParameters->PointsPerKill : DEFAULT_POINTS_PER_KILL;
}

bool MultiplayerBehaviour::HaveConnectionProblems() const {
    // The limit itself is still fine: 2000 ms of silence is no problem, 2001 is. Without a room
    // the answer is false, however long the silence.
    return _rooms->CurrentRoom() && _rooms->SilenceMs() > WorryingSilence;
}

float MultiplayerBehaviour::PingToPhoton() {
    // Being static, this cannot use _rooms and asks the container, so it also answers when no
    // battle exists, with 0.
    auto client = ContainerHolder::Get().Resolve<RoomClient>();
    return client && client->CurrentRoom() ? static_cast<float>(client->SilenceMs()) : 0;
}

// The set ignores a pair it already holds. The counter only rises: with nextId at 3, event 7 moves
// it to 8, and event 5 arriving afterwards leaves it at 8. An id of INT32_MAX is stored but not
// counted past, since adding 1 would overflow.
void MultiplayerBehaviour::Register(EventRegistry& events, int& nextId, int senderViewId, int eventId) {
    events.emplace(senderViewId, eventId);
    if (eventId >= nextId && eventId < INT32_MAX) nextId = eventId + 1;
}

void MultiplayerBehaviour::RegisterAddKillEvent(int senderViewId, int eventId) {
    Register(_addKillEvents, addKillEventId, senderViewId, eventId);
}

void MultiplayerBehaviour::RegisterKillEvent(int senderViewId, int eventId) {
    Register(_killEvents, killEventId, senderViewId, eventId);
}

void MultiplayerBehaviour::RegisterDeathEvent(int senderViewId, int eventId) {
    Register(_deathEvents, deathEventId, senderViewId, eventId);
}

void MultiplayerBehaviour::OnPlayerLeft(rooms::Player& player) {
    Log::Info("{}:{} disconnected", player.Name(), player.Actor());
    // Outside a battle scene the departure is only logged; the statistics and the count of hangar
    // visits stay as they are.
    if (!Utilities::IsBattleScene) return;
    Keldrath::GameStatistics::OnDisconnect("Leave");
    Utilities::HangarVisits = 0;
}
