// The battle's clock, the two team scores and the table of all participants, on the object tagged "HudScores". The
// game mode feeds it, takes its rows for the battle's result, and ends the match with `ShowMatchResults`. Team index 0
// is always the local player's.
#pragma once

#include "game/battle/hud/HudParts.h"
#include "sharedlogic/layouts/BattleRecords.h"
#include "sharedlogic/tables/TableEnums.h"

namespace Keldrath {
enum class MatchResult : int32_t;
}
class UIAlphaInterpolator;
class UIObserver;
class UiPlayerBaseStatItem;

class ScoreUiBehaviour : public engine::Behaviour {
public:
    static constexpr float UpdatePeriod = 1; // between refreshes of the hidden table

    void SetRoundTime(float time, bool additionalTime); // seconds left; sudden death
    void SetTeamScore(int teamId, int score);
    int Team1ScoreCount() const { return _team1ScoreCount; }
    int Team2ScoreCount() const { return _team2ScoreCount; }
    void ShowMatchResults(Keldrath::MatchResult result);      // stops the game's time, and leaves a frame later
    List<Ref<S::PlayerScores>> GetAllPlayersScoreForResult(); // also of those who left
    bool IsPanelShown() const { return _panelStatus; }

    // The buttons.
    void EnableDisableScorePanel() { StateScorePanel(!_panelStatus); }
    void ToSpectator() { StateScorePanel(false); }
    void CalLExit();
    void OnCallEnd();
    void OnFBShare() {} // there is nowhere to share to

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    struct Row {
        Ref<PlayerController> player;
        Ref<S::PlayerScores> scores;
        Ref<UiPlayerBaseStatItem> view;
        bool hadView = false;
    };

    engine::Routine SetUp();
    void ShowHeader();
    const String& ServerLine();
    void StateScorePanel(bool shown);
    void FollowScoresKey();
    void Refresh(bool everyRow);
    void CollectRows(bool everyRow);
    void ShowRow(Row& row, bool own);
    engine::Routine WarnOfEnemyPoints();
    engine::Routine AutoExit();
    void OnLeavingGame();

    // Set in the template.
    Ref<engine::Object> _scorePanel, _leftTable, _rightTable, _rightPart, _firstTableElement, _secondTableElement;
    Ref<engine::Object> _continueButton, _shareButton, _enemyTeamPointsWarningPanel;
    Ref<engine::Button> _scoresButton;
    Ref<engine::Text> _gameTimeField, _suddenDeathField, _finalCountdown, _matchTimerWarning, _team1Score, _team2Score;
    Ref<engine::Text> _gameTitle, _gameTitleBig, _gameTitleLocation, _gameTitleMode, _gameTitleLabal, _serverName;

    Service<ILocalization> _localization;
    Ref<UIAlphaInterpolator> _alphaInterpolator;
    Ref<engine::ScreenImage> _effect; // a blurred backdrop; optional
    Ref<UIObserver> _uiObserver;
    engine::Running _autoExitRoutine;
    S::RoundType _currentRoundType = S::RoundType::NONE, gameMode = S::RoundType::NONE;
    std::vector<Row> _players; // in the order in which they were first seen
    String _serverNameString = "";
    int _team1ScoreCount = 0, _team2ScoreCount = 0;
    int _teamScores[2] = {-1, -1};
    float _roundTime = 0;
    float LastUpdateTimestamp = 0;
    bool _panelStatus = false, _scoresKeyHeld = false, _didShowPointsWarning = false;
    bool HideDenied = false;   // the results are shown: the panel stays as it is
    bool _initialized = false; // every row knows its player
};
