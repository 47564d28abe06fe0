// The course that all modes share, as the room's plug-in leads it: the HUD stays hidden until the match begins, the
// clock follows the timer, and the end runs through slow motion and the victory or defeat screen to the score table.
//
// A mode overrides OnServerMessage. On `BeginMatch` it calls EnterMatch, on `FinishMatch` it calls FinishWith. Its
// description says `BASE(PluginGameMode)`, which brings the remote call "ShowResults".
#pragma once

#include "base/DateTime.h"
#include "game/battle/match/GameModeBase.h"

class TutorialModule;
namespace engine {
class Animator;
class Canvas;
class CanvasGroup;
} // namespace engine
namespace TavrinLib::UI {
class Gui;
}

class PluginGameMode : public GameModeBase, public IGameMode {
public:
    int GetTeam(int photonViewId, int playerId) const override; // throws: teams are the plug-in's
    bool ScoreIsVisible() const override { return true; }
    int RoundTime() const override;
    bool MatchIsStarted() const override { return _matchIsStarted; }

    void ShowResults(); // remote; the first call counts after this client has heard how the match ended

protected:
    void OnStarted() override;
    void OnDestroyed() override;
    // Every message of the plug-in. Already taken by then: `StartMatch`, the time of `UpdateMatchTimer` (also shown in
    // the score table), and the end type of `FinishMatch`.
    virtual void OnServerMessage(const ServerMessage& message) = 0;

    void SendLevelLoaded(int matchTime, int missionTime = 0) const; // with the level's points per kill
    // Shows the HUD, gives the local vessel its team and spawn point, and starts RoundTime. In missions a team or spawn
    // index of -1 counts as 0.
    void EnterMatch(bool tutorial = false);
    void FinishWith(MatchResult result); // and asks all clients to show theirs

    // A mission rewards its player as the most valuable one, with the banner; other modes before it, by damage.
    virtual bool IsMission() const { return false; }
    virtual bool ShouldRegisterResult(bool /*victory*/) const { return true; }
    virtual String DefeatReason() const { return ""; } // the keys of two texts for the banner
    virtual String DefeatAdvice() const { return ""; }
    virtual void OnResultsCalled() {} // once, when the result routine has begun
    virtual Ref<engine::Animator> ShowResultScreen(bool victory);

    MatchResult _matchResult = MatchResult::WIN;
    String _battleEndType;
    Service<TavrinLib::UI::Gui> _gui;

private:
    void TakeMessage(const ServerMessage& message);
    engine::Routine ShowDelayedResults();
    engine::Routine SlowDown(Ref<engine::CanvasGroup> hud);
    void AddMatchRewards(bool victory) const;
    void HandOverResult(bool victory);

    Ref<engine::Canvas> _ingameCanvas;
    std::optional<DateTime> _matchStartTimestamp;
    bool _matchIsStarted = false;
    bool _isDecided = false, _showResultsCalled = false;
    Service<TutorialModule> _tutorialModule;
};
