// The matchmaking lobby: connects to the room service, joins a waiting room that fits the player or makes one, and
// loads the level when the room's plug-in says so. It ends with the hangar's scene; what the battle needs of the
// request stays in the static members.
#pragma once

#include "game/battle/launch/IMultiplayerLobbyBehaviour.h"
#include "game/net/rooms/RegistredPunBehaviour.h"

class IBattleFriends;
class ILocalization;
class PlayerIdentity;
class RuzivevedoModule;
class VelkarisConfig;

class ConnectAndJoinRandom : public RegistredPunBehaviour, public IMultiplayerLobbyBehaviour {
public:
    // Keys of the room's properties. The five short ones are what searches filter by.
    static constexpr const char* qiTier = "C0";
    static constexpr const char* qiPlayerLevel = "C1";
    static constexpr const char* qiRoundType = "C2";
    static constexpr const char* qiNewbie = "C3";
    static constexpr const char* qsPhotonVersion = "C4";
    static constexpr const char* campaignMissionIdString = "campaignMissionId";
    static constexpr const char* additiveScene = "additiveScene";
    static constexpr const char* RandomSeedKey = "randomSeed";

    static constexpr int MatchmakingTimeFast = 10; // seconds, for newbies
    static constexpr int NonNewbieLevel = 4;

    // Of the last request.
    static inline String RoomId;            // also the match's id
    static inline String GameModeDefId;     // a campaign mission or an event; may be empty
    static inline String CampaignMissionId; // the mission's difficulty; may be empty
    static inline int LastBattleFriendsCount = 0;
    static inline bool ConnectionInProgress = false; // from the request until the level begins to load
    static const String& LevelName() { return _levelName; }

    void Tutorial(RoundType roundType, const String& levelName) override;
    void QuickNetworkGame(const String& level) override;
    void StartWaitingForPlayers(RoundType roundType, const String& levelName, const String& gameModeDefId,
                                const String& missionScene, const String& campaignMissionId,
                                const Ref<IBattleParty>& party) override;
    void StopWaitingForPlayers() override;
    void DebugGame() override {}

    void Disconnect();
    String GetRoomQuery() const;
    static String GetRoomQuery(int shipTier, int playerLevel, RoundType roundType, const String& version);
    int GetShipTier() const;
    static int GetPlayerLevel();
    static bool Newbie() { return GetPlayerLevel() < NonNewbieLevel; }
    int MatchmakingTime() const; // seconds that the room waits for players
    static void ForgetRequest();

protected:
    void OnStarted() override;
    void OnConnected() override;
    void OnConnectFailed(const String& cause) override;
    void OnDisconnected() override;
    void OnRoomCreated() override;
    void OnRoomJoined() override;
    void OnJoinFailed(rooms::JoinRequest request, const String& reason) override;
    void OnRoomLeft() override;

private:
    enum class Stage { Idle, Connecting, Waiting, Loading };

    void StartGameMode(RoundType roundType, bool tutorial);
    bool IsForOnePlayer() const;
    void StartOffline();
    void CreateRoom();
    rooms::RoomOptions MakeRoomOptions() const;
    void TakePlaceInRoom();
    void CloseRoom();
    void FailSafeCloseRoom();
    engine::Routine CloseRoomLater();
    void OnServerMessage(const PhotonServerMessageHandler::Message& message);
    void StartLoading();
    engine::Routine ReportLoading();
    void OnCalledOff();
    String ReasonOf(const String& cause) const;
    void ShowError(const String& cause);

    static inline String _levelName, _additiveScene;
    Ref<IBattleParty> _friendRoom;
    RoundType _requestedRoundType = RoundType::NONE;
    engine::Running _failSafeRoomCR;
    Stage _stage = Stage::Idle;

    Service<VelkarisConfig> _config;
    Service<PlayerIdentity> _playerIdentity;
    Service<PhotonServerMessageHandler> _photonServerMessageHandler;
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<IBattleFriends> _friendsClient;
    Service<ILocalization> _localization;
};
