// What every match has: its clock, the points for a kill, and the way out that hands the result to the player's state.
// MultiplayerBehaviour adds the mode of the room's round type; from its start it is in the container, so vessels, bots
// and the HUD say `Service<GameModeBase>`. Modes derive from PluginGameMode.
#pragma once

#include "game/battle/match/IGameMode.h"
#include "game/net/rooms/RegistredPunBehaviour.h"

#include <optional>

class FriendProposals;
class ScoreUiBehaviour;
class SharedTime;
class UIMiniAchievementsPanel;
namespace S {
struct MiniAchievement;
struct PlayerScores;
} // namespace S

class GameModeBase : public RegistredPunBehaviour {
public:
    using MatchResult = Keldrath::MatchResult;

    static inline Event<> MatchFinished; // at the end of every ExitMatch

    float RoundTimeMax = 600;        // seconds; the plug-in's once the match begins
    bool gameStarted = false;        // the component has started
    bool MatchFinishedState = false; // the result is being shown

    virtual bool IsInitialized() const { return true; }
    virtual int GetTeam(int photonViewId, int playerId) const;
    virtual bool ScoreIsVisible() const { return false; }
    virtual int GetTeamScore(int /*teamIndex*/) const { return 100; }
    virtual int GetCurrentSpawnPointsListIndex() const { return 0; }
    virtual float RoundDuration() const { return RoundTimeMax; }
    virtual int RoundTime() const { return 0; } // seconds since the match began

    const List<int32_t>& PointsPerKill() const { return _pointsPerKill; } // first half, second half, last minute
    int GetPointsPerKill() const;                                         // now; 0 before the match
    float RoundTimeLeftNormalized() const { return MatchTimeLeft / RoundDuration(); }

    void StartMissionFromCLient(); // the briefing is over
    void ExitMatch(bool registerResult, bool victory);
    void AddFatigueAndSpendEmblem(); // at the local player's first spawn

protected:
    using ServerMessage = PhotonServerMessageHandler::Message;

    void OnStarted() override;
    void OnDestroyed() override;
    void RegisterMatchResult(bool matchResult, int64_t endTimeStamp, const List<Ref<S::PlayerScores>>& playerScores,
                             const List<Ref<S::MiniAchievement>>& miniAchievements);
    Ref<S::BattleResult> MakeResult(bool matchResult, int64_t endTimeStamp,
                                    const List<Ref<S::PlayerScores>>& playerScores,
                                    const List<Ref<S::MiniAchievement>>& miniAchievements) const;
    static std::optional<int> PlayerTeamId(); // none until the local vessel has its team

    float MatchTimeLeft = 0; // seconds, as the plug-in last said
    Ref<ScoreUiBehaviour> _scoreUIBehaviour;
    Ref<UIMiniAchievementsPanel> _MiniAchievementsPanel;
    Service<SharedTime> _sharedTime;
    Service<PhotonServerMessageHandler> _photonServerMessageHandler;

private:
    void ShowTDMScore(bool visible);
    void TakeMatchRules(const ServerMessage& message);

    List<int32_t> _pointsPerKill = nullptr;
    Ref<FriendProposals> _proposals;
};
