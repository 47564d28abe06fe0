// The controller of a battle's scene. It makes the HUD, adds the mode of the room's round type to its own object,
// creates the player's vessel, rejoins the room after a lost connection, and leads back to the hangar. It also keeps
// what must outlive a vessel object. The way out and the reconnection are in BattleExit.cpp.
#pragma once

#include "game/core/RoundType.h"
#include "game/net/rooms/RegistredPunBehaviour.h"

#include <set>

class GameModeBase;
class GrabPointsController;
class ILocalization;
class LevelParameters;
class SharedTime;
struct CurrencyCost;
namespace Keldrath {
class MessageBoxScreen;
}

class MultiplayerBehaviour : public RegistredPunBehaviour {
public:
    static constexpr int DEFAULT_MATCHTIME = 600;
    static constexpr float RESPAWN_TIME = 10, RESPAWN_TIME_FIRST_SPAWN_ADJUST = 5;
    static constexpr rooms::ViewId OfflinePlayerViewId = 300;

    static Ref<MultiplayerBehaviour> Instance() { return _instance; } // empty outside a battle

    RoundType GameMode = RoundType::TQ_TEAMDEATHMATCH; // the room's
    String campaignMissionId;
    float ReconnectTimeout = 15; // seconds of game time
    bool PlayerWasCreated = false;
    bool OfflineMode = false;              // set in the scene
    String DevelopementVersion = "dev";    // set in the scene
    Ref<CurrencyCost> RespawnCurrencyCost; // set in the scene

    // What the player's vessel saves when the connection drops, and takes back after the rejoin.
    bool disconnected = false;
    static inline bool WasLost = false; // the last battle, with its connection; until the player is home
    Vec3 shipPositionOnDisconnect, shipVelocityOnDiscconnect;
    Quat shipRotationOnDisconnect;
    int shipHealthOnDisconnect = 0;
    float shipThrusterOnDisconnect = 0;
    float observerTicksTimer = -1; // -1: the observer panel was closed
    List<int32_t> spawnedShips;    // codes of the player's boats that have sailed in this battle

    // Raised events come again after a rejoin: each (sender, id) is handled once. The counters are the next ids to
    // send; registering moves them past every id seen, so a new master's events are not taken for repeats.
    int addKillEventId = 0, killEventId = 0, deathEventId = 0;
    List<int32_t> finishInitEvents; // view ids
    void RegisterAddKillEvent(int senderViewId, int eventId);
    void RegisterKillEvent(int senderViewId, int eventId);
    void RegisterDeathEvent(int senderViewId, int eventId);
    bool IsAddKillEventRegistered(int sender, int eventId) const { return _addKillEvents.contains({sender, eventId}); }
    bool IsKillEventRegistered(int sender, int eventId) const { return _killEvents.contains({sender, eventId}); }
    bool IsDeathEventRegistered(int sender, int eventId) const { return _deathEvents.contains({sender, eventId}); }

    int MatchTime() const; // seconds; this and the points are what the level proposes to the plug-in
    List<int32_t> PointsPerKill() const;
    bool HaveConnectionProblems() const;
    static float PingToPhoton(); // milliseconds since anything arrived
    void StartObserverScreen(bool showStatusInterface);

    // Whether leaving now counts as a lost battle.
    bool LeavingIsALoss() const;
    bool EndsWithPlayer() const; // survival alone: leaving ends the match, and brings the result at once
    bool IsEndingGame() const { return _endingGame; }
    void EndGame(bool connectionProblems); // back to the hangar
    void Kick() { EndGame(false); }
    void Ban() { EndGame(false); }

protected:
    void OnCreated() override;
    void OnStarted() override;
    void OnDestroyed() override;
    void OnConnected() override;
    void OnRoomJoined() override;
    void OnJoinFailed(rooms::JoinRequest request, const String& reason) override;
    void OnPlayerLeft(rooms::Player& player) override;
    void OnMasterChanged(rooms::Player& master) override;
    void OnRoomLeft() override;
    void OnDisconnected() override;

private:
    using EventRegistry = std::set<std::pair<int, int>>; // sender's view id, event id

    static void Register(EventRegistry& events, int& nextId, int senderViewId, int eventId);
    void ReadRoom(const rooms::Room& room);
    void AddGameMode();
    void SendCpParameters() const;
    void CreatePlayerObject();
    void StartWithoutMatchmaking();
    void JoinDevelopmentRoom(const List<rooms::RoomInfo>& listed);

    engine::Routine ExitFromGame();
    engine::Routine AntiFailLoadScene();
    Ref<Keldrath::MessageBoxScreen> ShowConnectionErrorMessagebox();
    void ReconnectInt();
    engine::Routine Reconnect();
    void StopReconnecting();
    void ResumeAfterRejoin();

    static inline Ref<MultiplayerBehaviour> _instance;
    Ref<LevelParameters> _levelParameters;
    Ref<GrabPointsController> _grabLevelParameters;
    Ref<GameModeBase> _gameModeBase;
    EventRegistry _addKillEvents, _killEvents, _deathEvents;

    bool _startedDirectly = false;
    bool _endingGame = false, _joinRoomFailed = false;
    engine::Running _moveToMenu, _reconnecting;
    Ref<Keldrath::MessageBoxScreen> _connectionErrorMessageBoxScreen, _disconnectMessageBox;

    Service<SharedTime> _sharedTime;
    Service<ILocalization> _localization;
    Service<PhotonServerMessageHandler> _photonServerMessageHandler;
};
