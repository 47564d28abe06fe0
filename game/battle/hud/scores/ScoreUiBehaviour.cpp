/*
 * Keeps a score row for each participant seen with a ship and shows the rows in two tables, one
 * for the local player's team and one for the others. SetUp waits for the room and then fills the
 * header. During play OnFrame follows the scores key and, when due, calls Refresh, which reads the
 * players into _players and hands the rows to their views. Clock and team scores come in through
 * SetRoundTime and SetTeamScore. ShowMatchResults sets HideDenied, which freezes the panel, and
 * starts the exit to the hangar.
 */
#include "game/battle/hud/scores/ScoreUiBehaviour.h"

#include "base/Log.h"
#include "engine/core/Scenes.h"
#include "engine/core/Tags.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/maths/Maths.h"
#include "engine/sound/Sound.h"
#include "engine/text/Markup.h"
#include "engine/ui/canvas/CanvasGroup.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScreenImage.h"
#include "engine/ui/widgets/Text.h"
#include "game/analytics/GameStatistics.h"
#include "game/battle/bots/BotBehaviour.h"
#include "game/battle/controls/InputHandler.h"
#include "game/battle/hud/frame/UIAlphaInterpolator.h"
#include "game/battle/hud/frame/UIObserver.h"
#include "game/battle/hud/menu/MainMenuUiExitFromMessageBox.h"
#include "game/battle/hud/scores/UiPlayerBaseStatItem.h"
#include "game/battle/match/GameMode.h"
#include "game/battle/match/IGameMode.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/core/Tag.h"
#include "game/core/Utilities.h"
#include "game/services/texts/ILocalization.h"

COMPONENT(ScoreUiBehaviour, FIELD(_scorePanel), FIELD(_leftTable), FIELD(_rightTable), FIELD(_rightPart),
          FIELD(_firstTableElement), FIELD(_secondTableElement), FIELD(_continueButton), FIELD(_shareButton),
          FIELD(_enemyTeamPointsWarningPanel), FIELD(_scoresButton), FIELD(_gameTimeField), FIELD(_suddenDeathField),
          FIELD(_finalCountdown), FIELD(_matchTimerWarning), FIELD(_team1Score), FIELD(_team2Score), FIELD(_gameTitle),
          FIELD(_gameTitleBig), FIELD(_gameTitleLocation), FIELD(_gameTitleMode), FIELD(_gameTitleLabal),
          FIELD(_serverName), HANDLER(EnableDisableScorePanel), HANDLER(ToSpectator), HANDLER(CalLExit),
          HANDLER(OnCallEnd), HANDLER(OnFBShare))

namespace {

constexpr int WarningScore = 75; // of the other team, in point capture
constexpr float WarningSeconds = 6;

// Bots in an online room fail this test and are read like human players.
bool IsOfflineBot(const PlayerController& player) { return MultiplayerUtilities::IsOffline() && player.IsBot(); }

// Reads what is taken once, when a participant is first seen; FillScoreRow brings the changing
// numbers. The ship must exist, because an offline bot's ship id comes from it; CollectRows checks
// that beforehand.
Ref<S::PlayerScores> NewScoreRow(const PlayerController& player) {
    auto row = New<S::PlayerScores>();
    row->name = player.GetNickName();
    row->id = player.ViewId();
    row->submarineLevel = player.GetSubmarineLevel(player.Captain());
    row->playerId = MultiplayerUtilities::GetProfileId(row->id);
    if (IsOfflineBot(player)) {
        row->rank = 1;
        row->submarineId = player.Ship()->ShipID;
    } else {
        row->isLocalPlayer = player.IsGlobalPlayer();
        row->rank = player.GetRank();
        row->team = player.GetTeam();
        row->submarineId = player.GetShipID();
    }
    return row;
}

void FillScoreRow(S::PlayerScores& row, const PlayerController& player) {
    if (IsOfflineBot(player)) { // the training's targets keep no score
        row.deaths = 1;
        row.damageTaken = 500;
        return;
    }
    row.kills = player.GetFrags();
    row.deaths = player.GetDeaths();
    row.assists = player.GetAssists();
    row.damageDealt = engine::RoundToInt(player.GetTotalDamageDealt());
    row.damageTaken = engine::RoundToInt(player.GetTotalDamageTaken());
    // This cast and the next cut off the fraction, so an accuracy of 0.857 becomes 85, while the
    // damage above is rounded.
    row.accuracy = static_cast<int>(player.GetAccuracy() * 100);
    row.timeOnPoint = static_cast<int64_t>(player.GetTimeCapturePoint());
}

} // namespace

// ---- start

void ScoreUiBehaviour::OnStarted() { StartRoutine(SetUp()); }

engine::Routine ScoreUiBehaviour::SetUp() {
    _shareButton->SetActive(false);
    // StateScorePanel uses the interpolator without a check, so it has to be found first.
    _alphaInterpolator = _scorePanel->Find<UIAlphaInterpolator>();
    _effect = _scorePanel->Find<engine::ScreenImage>();
    StateScorePanel(false);
    co_await engine::Until([] { return MultiplayerUtilities::RoomIsReady(); });

    _uiObserver = TagRegistry::GetObjectByTag<UIObserver>("HudObserver");
    if (_uiObserver)
        _uiObserver->OnEndCalled.Subscribe(this, &ScoreUiBehaviour::OnLeavingGame);
    else
        Log::Error("No observer");
    _rightPart->SetActive(false);
    co_await engine::NextFrame(); // the game mode has told its round type by now

    _currentRoundType = Utilities::GetRoundType();
    if (_currentRoundType == S::RoundType::TQ_MISSION) _scoresButton->Owner().SetActive(false);
    // If the match ended during the waits above, ShowHeader would hide the result titles and bring
    // back the mode line.
    if (!HideDenied) ShowHeader();
}

void ScoreUiBehaviour::ShowHeader() {
    _suddenDeathField->SetEnabled(false);
    _enemyTeamPointsWarningPanel->SetActive(false);
    _gameTitle->SetEnabled(false);
    _gameTitleBig->SetEnabled(false);
    _gameTitleMode->SetEnabled(true);
    _gameTitleMode->SetText(_localization->Get(EnumText(_currentRoundType)));
    _gameTitleLabal->Owner().SetActive(!IsTeamMode(_currentRoundType));
    _serverName->SetText(ServerLine());
    _gameTitleLocation->SetText(_localization->Get(Utilities::GetLoadSceneName()));
}

// The text is built only while the stored string is empty, and reused afterwards. A room named
// "GameRoom12" is shown as 12 behind the translated "Server" and a colon.
const String& ScoreUiBehaviour::ServerLine() {
    const rooms::Room* room = MultiplayerUtilities::CurrentRoom();
    if (MultiplayerUtilities::IsOffline() || !room)
        _serverNameString = "---";
    else if (_serverNameString.IsNullOrEmpty())
        _serverNameString = Format("<color=white>{}:</color> {}", _localization->Get("Server"),
                                   engine::Markup::Literal(room->Name().Replace("GameRoom", "")));
    return _serverNameString;
}

// ---- the table

void ScoreUiBehaviour::StateScorePanel(bool shown) {
    // Once the results are up, neither the key nor the buttons can open or close the table.
    if (HideDenied) return;
    _panelStatus = shown;
    _alphaInterpolator->SetValue(shown ? 1 : 0);
    if (_effect) _effect->SetEnabled(shown);
    // The controls are the player's again at once, while the table still fades.
    _scorePanel->Find<engine::CanvasGroup>()->SetBlocksHits(shown);
    _scorePanel->Find<NeedsPointer>()->SetEnabled(shown);
    for (const Ref<engine::Object>& other :
         engine::Tags::All("HudHideUnderScores")) // or it would show beside the table
        other->Find<engine::CanvasGroup>()->SetAlpha(shown ? 0 : 1);
}

void ScoreUiBehaviour::CalLExit() {
    auto confirmation = engine::Scenes::Find<MainMenuUiExitFromMessageBox>();
    // Without that box in the scene there is nothing to confirm, and the table stays as it is.
    if (!confirmation) return;
    confirmation->SetExit(true);
    StateScorePanel(false);
}

void ScoreUiBehaviour::OnFrame() {
    if (!GameMode::instance || !GameMode::instance->InGame) return;
    FollowScoresKey();
    // A hidden table waits until more than a second of game time has passed: after a refresh at
    // 40.0, a frame at 40.9 returns here and one at 41.1 goes on. An open table is refreshed every
    // frame, and CollectRows limits what is read.
    if (!_panelStatus && engine::Time::Game - LastUpdateTimestamp <= UpdatePeriod) return;
    LastUpdateTimestamp = engine::Time::Game;
    Refresh(false);
}

// Only a change of the key counts, so that a table opened with the button stays open.
void ScoreUiBehaviour::FollowScoresKey() {
    if (Utilities::IsTutorialScene) return; // its bots keep no score
    bool held = engine::Input::Held("Scores");
    if (std::exchange(_scoresKeyHeld, held) != held) StateScorePanel(held);
}

void ScoreUiBehaviour::Refresh(bool everyRow) {
    const rooms::Player* me = MultiplayerUtilities::LocalPlayer();
    // Rows are placed by comparing teams, so nothing is collected before the local player's team
    // is known.
    if (!me || !me->Properties().Has(EnumText(CustomProperties::TEAM)) || !PlayerController::GlobalPlayer) return;
    if (gameMode == S::RoundType::NONE) gameMode = Utilities::GetRoundType();

    // While the table is open, each vessel's row is read in that vessel's turn only.
    CollectRows(everyRow || !_panelStatus || !_initialized);
    int ownTeam = PlayerController::GlobalPlayer->GetTeam(), others = 0;
    bool allKnown = true;
    for (Row& row : _players) {
        bool own = row.scores->team == ownTeam;
        others += !own;
        ShowRow(row, own);
        allKnown = allKnown && (!row.view || row.view->Initialized());
    }
    // Until this is true, an open table reads all rows in every refresh. It takes at least two
    // rows outside the own team, and each row with a view must know its player. With one opponent,
    // others is 1 and the full reads go on. A newcomer can turn it false again.
    _initialized = others > 1 && allKnown;
    _rightPart->SetActive(true);
}

void ScoreUiBehaviour::CollectRows(bool everyRow) {
    // Survival drops the rows of participants who are no longer listed and destroys their views.
    // In other modes those rows stay with their last numbers, so the result can still include
    // them.
    if (gameMode == S::RoundType::TQ_SURVIVAL) {
        std::erase_if(_players, [](const Row& row) {
            if (PlayerController::PlayerList.Contains(row.player)) return false;
            if (row.view) row.view->Owner().Destroy();
            return true;
        });
    }
    for (const Ref<PlayerController>& player : PlayerController::PlayerList) {
        // Without a ship a participant gets no new row, and an existing row keeps its numbers.
        if (!player || !player->Ship()) continue;
        auto row = std::ranges::find(_players, player, &Row::player);
        const Ref<BotBehaviour>& turns = player->CurrentBotBehaviour();
        // A new participant is appended and filled at once, whatever its turn. The iterator is
        // taken anew from insert, because growing the vector invalidates the old one. Participants
        // without a bot behaviour are read every time.
        if (row == _players.end())
            row = _players.insert(row, {player, NewScoreRow(*player)});
        else if (!everyRow && turns && !turns->ShouldUpdate())
            continue;
        FillScoreRow(*row->scores, *player);
    }
}

void ScoreUiBehaviour::ShowRow(Row& row, bool own) {
    // hadView is set before the copy is made, so a template without the view component is not
    // copied again at each refresh. The side is chosen here once; a later change of team does not
    // move the row.
    if (!std::exchange(row.hadView, true)) {
        Ref<engine::Object> made =
            (own ? _firstTableElement : _secondTableElement)->Copy({.parent = own ? _leftTable : _rightTable});
        made->SetActive(true);
        row.view = made->Find<UiPlayerBaseStatItem>();
    }
    if (row.view) row.view->Init(*row.scores, gameMode);
}

// The list refers to the table's own score objects, not to copies of them. Survival leaves out the
// rows of team 1.
List<Ref<S::PlayerScores>> ScoreUiBehaviour::GetAllPlayersScoreForResult() {
    if (!HideDenied) Refresh(true); // the last kill may be less than a second old
    bool survival = Utilities::GetRoundType() == S::RoundType::TQ_SURVIVAL;
    List<Ref<S::PlayerScores>> rows;
    for (const Row& row : _players)
        if (!survival || row.scores->team != 1) rows.Add(row.scores);
    return rows;
}

// ---- clock and scores

void ScoreUiBehaviour::SetRoundTime(float time, bool additionalTime) {
    _suddenDeathField->SetEnabled(additionalTime);
    _gameTimeField->SetText(Utilities::ConverToTimer(time));
    if (additionalTime) _gameTimeField->SetColour(Colour(1, 0, 0));
    // The first call compares with 0, so a starting time of 300 does not count as running down.
    // Going from 11 to 10 plays the sound, going from 1 to 0 does not.
    bool runsDown = time < std::exchange(_roundTime, time); // survival counts up
    if (runsDown && time > 0 && time <= 10) engine::Sound::Play("countdown");
    if (_currentRoundType != S::RoundType::CAPTURE_THE_POINT) return;
    // In point capture the warning stands from 30 seconds down, and the final countdown replaces
    // it at 5: at 6 only the warning shows, at 5 only the countdown.
    bool lastSeconds = time <= 5;
    _finalCountdown->SetEnabled(lastSeconds);
    if (lastSeconds) _finalCountdown->SetText(Format("{}", time));
    _matchTimerWarning->SetEnabled(time <= 30 && !lastSeconds);
}

void ScoreUiBehaviour::SetTeamScore(int teamId, int score) {
    if (teamId != 0 && teamId != 1) return;
    // The stored scores begin at -1, so that a first score of 0 is written too.
    if (std::exchange(_teamScores[teamId], score) != score) {
        (teamId == 0 ? _team1ScoreCount : _team2ScoreCount) = score;
        (teamId == 0 ? _team1Score : _team2Score)->SetText(Format("{}", score));
    }
    // The flag is exchanged last, after the other conditions hold, so a lower score does not use
    // up the single warning.
    if (teamId == 1 && _currentRoundType == S::RoundType::CAPTURE_THE_POINT && score >= WarningScore &&
        !std::exchange(_didShowPointsWarning, true))
        StartRoutine(WarnOfEnemyPoints());
}

engine::Routine ScoreUiBehaviour::WarnOfEnemyPoints() {
    _enemyTeamPointsWarningPanel->SetActive(true);
    co_await engine::Seconds(WarningSeconds);
    _enemyTeamPointsWarningPanel->SetActive(false);
}

// ---- the end

void ScoreUiBehaviour::ShowMatchResults(Keldrath::MatchResult result) {
    using enum Keldrath::MatchResult;
    engine::Time::Scale = 0;
    _scoresButton->Owner().SetActive(false);
    _continueButton->SetActive(false);
    _shareButton->SetActive(result == WIN);
    // Set before the refresh: from here GetAllPlayersScoreForResult takes the rows as they stand,
    // so the next line has to read every one of them.
    HideDenied = true;
    Refresh(true);
    SetEnabled(false);

    String title = _localization->Get(result == WIN ? "TDMWin" : result == LOSE ? "TDMLose" : "TDMDraw");
    for (const Ref<engine::Text>& label : {_gameTitle, _gameTitleBig}) {
        label->SetText(title);
        label->SetEnabled(true);
    }
    _gameTitleMode->SetEnabled(false);

    _autoExitRoutine.Stop();
    _autoExitRoutine = StartRoutine(AutoExit());
}

engine::Routine ScoreUiBehaviour::AutoExit() {
    // This waits for a frame and not for seconds, because ShowMatchResults has stopped the game's
    // time.
    co_await engine::NextFrame();
    OnCallEnd();
}

void ScoreUiBehaviour::OnCallEnd() {
    // If the player leaves before AutoExit has run, stopping it keeps the exit from happening
    // twice.
    _autoExitRoutine.Stop();
    Keldrath::GameStatistics::OnBattleLeave("ToHangarInScoreScreen");
    MultiplayerUtilities::BackToHangar();
}

void ScoreUiBehaviour::OnLeavingGame() {
    _uiObserver->OnEndCalled.Unsubscribe(this);
    // Leaving by another way must also cancel a pending AutoExit, or it would report the exit and
    // return to the hangar once more.
    if (_autoExitRoutine.Done()) return;
    Log::Info("Corouting stopped force");
    _autoExitRoutine.Stop();
}
