#include "game/battle/match/PluginGameMode.h"

#include "engine/core/Time.h"
#include "engine/motion/Animator.h"
#include "engine/sound/Sound.h"
#include "engine/ui/canvas/Canvas.h"
#include "engine/ui/canvas/CanvasGroup.h"
#include "game/analytics/GameStatistics.h"
#include "game/battle/hud/frame/UIMissionMessages.h"
#include "game/battle/hud/frame/UIPanelsBehaviour.h"
#include "game/battle/hud/scores/MiniAchievementsController.h"
#include "game/battle/hud/scores/ScoreUiBehaviour.h"
#include "game/battle/hud/scores/UIMiniAchievementsPanel.h"
#include "game/battle/match/DefeatScreen.h"
#include "game/battle/match/EndedBattle.h"
#include "game/battle/match/MultiplayerBehaviour.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/match/VictoryScreen.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/rewards/RewardTracker.h"
#include "game/core/Tag.h"
#include "game/core/Utilities.h"
#include "game/kit/framework/Gui.h"
#include "game/net/rooms/PhotonServerUtils.h"
#include "game/net/rooms/Remote.h"
#include "game/services/gameserver/SharedTime.h"
#include "sharedlogic/modules/TutorialModule.h"

COMPONENT(PluginGameMode, BASE(GameModeBase), REMOTE(ShowResults))

namespace {

constexpr int TutorialSpawnIndex = 999;
constexpr float SlowMotion = 0.25f; // the time scale under the result screen
constexpr float SlowingRate = 1.5f; // both in real seconds
constexpr float HudFadeRate = 5;

void LogDamage(const PlayerController& vessel) {
    Log::Info("Damage dealt: {} by {}", vessel.GetTotalDamageDealt(), vessel.Owner().Name());
}

// Of equals the last one in the list counts.
bool LocalPlayerDealtMostDamage() {
    std::vector<Ref<PlayerController>> vessels(PlayerController::PlayerList.begin(),
                                               PlayerController::PlayerList.end());
    std::ranges::stable_sort(vessels, {}, [](const auto& vessel) { return vessel->GetTotalDamageDealt(); });
    for (const Ref<PlayerController>& vessel : vessels) LogDamage(*vessel);
    return !vessels.empty() && vessels.back() == PlayerController::GlobalPlayer;
}

// Where no strip on the screen says what to do, a battle opens with it.
void TellGoal() {
    S::RoundType round = Utilities::GetRoundType();
    if (!UIMissionMessages::instance) return;
    if (round == S::RoundType::TQ_TEAMDEATHMATCH) UIMissionMessages::instance->Notify("mode_team_description");
    if (round == S::RoundType::CAPTURE_THE_POINT) UIMissionMessages::instance->Notify("mode_points_description");
}

} // namespace

void PluginGameMode::OnStarted() {
    GameModeBase::OnStarted();
    _photonServerMessageHandler->OnServerMessage.Subscribe(this, &PluginGameMode::TakeMessage);
    _ingameCanvas = TagRegistry::GetObjectByTag<engine::Canvas>("HudCanvas");
    _ingameCanvas->SetEnabled(false);
}

// The screens and the time scale outlive the scene, also when the player leaves in the middle of the result.
void PluginGameMode::OnDestroyed() {
    GameModeBase::OnDestroyed();
    if (!_showResultsCalled || !_gui) return;
    _gui->Close<VictoryScreen>();
    _gui->Close<DefeatScreen>();
    engine::Time::Scale = 1;
}

int PluginGameMode::GetTeam(int, int) const {
    throw Error("that code shouldn't be executed: team have to be assgined on server");
}

int PluginGameMode::RoundTime() const {
    if (!_matchStartTimestamp) return 0;
    return static_cast<int>(std::nearbyint((_sharedTime->Now() - *_matchStartTimestamp).TotalSeconds()));
}

void PluginGameMode::TakeMessage(const ServerMessage& message) {
    if (message.StartMatch) {
        _matchIsStarted = true;
        if (RewardTracker::instance) RewardTracker::instance->HasSailed = true;
        TellGoal();
    }
    if (message.FinishMatch) {
        _battleEndType = message.FinishMatch->BattleEndType;
        if (_battleEndType == "BY_TIMER" && MatchTimeLeft <= 1) engine::Sound::Play("countdown_end");
    }
    if (const auto& timer = message.UpdateMatchTimer) {
        MatchTimeLeft = static_cast<float>(timer->Time);
        _scoreUIBehaviour->SetRoundTime(MatchTimeLeft, timer->SuddenDeath);
    }
    OnServerMessage(message);
}

// ---- the beginning

void PluginGameMode::SendLevelLoaded(int matchTime, int missionTime) const {
    auto loaded =
        New<VelkarisPlugin::DataTypes::LevelLoaded>({.MatchTime = matchTime,
                                                     .PointsPerKill = MultiplayerBehaviour::Instance()->PointsPerKill(),
                                                     .MissionTime = missionTime});
    PhotonServerUtils::SendMessageToServer({.LevelLoaded = loaded});
}

void PluginGameMode::EnterMatch(bool tutorial) {
    _ingameCanvas->SetEnabled(true);
    _matchStartTimestamp = _sharedTime->Now();
    Ref<PlayerController> vessel = PlayerController::GlobalPlayer;
    if (!vessel) return;
    int team = 0, spawnIndex = -1;
    if (_rooms->IsOffline()) {
        team = vessel->GetTeam();
    } else {
        const rooms::PropertyTable& mine = MultiplayerUtilities::LocalPlayer()->Properties();
        team = mine.At(CustomPropertiesStrings::Team).As<int>();
        spawnIndex = mine.At(CustomPropertiesStrings::SpawnIndex).As<int>();
    }
    if (IsMission()) team = std::max(team, 0), spawnIndex = std::max(spawnIndex, 0);
    vessel->FinishInitialization(team, tutorial ? TutorialSpawnIndex : spawnIndex);
    if (!tutorial) engine::Sound::Play("battle_start");
}

// ---- the end

void PluginGameMode::FinishWith(MatchResult result) {
    _matchResult = result;
    _isDecided = true;
    Find<NetworkView>()->Call("ShowResults", rooms::Receivers::All);
}

void PluginGameMode::ShowResults() {
    if (!_isDecided || std::exchange(_showResultsCalled, true)) return;
    StartRoutine(ShowDelayedResults());
    OnResultsCalled();
}

engine::Routine PluginGameMode::ShowDelayedResults() {
    MatchFinishedState = true;
    bool victory = _matchResult == MatchResult::WIN;
    if (!IsMission()) AddMatchRewards(victory);
    if (ShouldRegisterResult(victory))
        EndedBattle::Keep(*MakeResult(victory, _sharedTime->Now().Ticks(),
                                      _scoreUIBehaviour->GetAllPlayersScoreForResult(),
                                      _MiniAchievementsPanel->GetAchievements()));
    Ref<engine::CanvasGroup> hud = _ingameCanvas->Find<engine::CanvasGroup>();
    co_await SlowDown(hud);
    Ref<engine::Animator> banner;
    try {
        banner = ShowResultScreen(victory);
    } catch (const std::exception& error) { // its template may be of a newer version than this running game
        Log::Error("The battle ends without a banner: {}", error.what());
    }
    // Before the banner has run out: whoever closes the game on reading it keeps the result.
    if (IsMission()) AddMatchRewards(victory);
    ExitMatch(ShouldRegisterResult(victory), victory);
    while (banner && banner->NormalizedTime() < 0.99f) co_await engine::NextFrame();
    EndedBattle::Forget();
    _gui->Hide<VictoryScreen>();
    _gui->Hide<DefeatScreen>();
    if (UIPanelsBehaviour::Instance) UIPanelsBehaviour::Instance->OpenPanel("Loading");
    hud->SetAlpha(1);
    HandOverResult(victory);
}

// One long frame must not stop the time: the result screen's animation would never end.
engine::Routine PluginGameMode::SlowDown(Ref<engine::CanvasGroup> hud) {
    using engine::Time;
    while (Time::Scale > SlowMotion) {
        Time::Scale = std::clamp(Time::Scale - SlowingRate * Time::RealDelta, SlowMotion, 1.f);
        hud->SetAlpha(std::max(0.f, hud->Alpha() - HudFadeRate * Time::RealDelta));
        co_await engine::NextFrame();
    }
    Time::Scale = SlowMotion;
}

Ref<engine::Animator> PluginGameMode::ShowResultScreen(bool victory) {
    engine::Sound::Play(victory ? "battle_win" : "battle_lose");
    Ref<engine::Animator> animation;
    if (victory) {
        animation = _gui->Show<VictoryScreen>(GuiScreenType::Overlay)->Find<engine::Animator>();
        int lives = PlayerController::GlobalPlayer ? PlayerController::GlobalPlayer->LivesCount() : 0;
        for (int life = 0; life < lives; life++) MiniAchievementsController::GiveAchievement(MiniAchivements::survive);
    } else {
        Ref<DefeatScreen> screen = _gui->Show<DefeatScreen>(GuiScreenType::Overlay);
        if (_matchResult == MatchResult::DRAW) screen->UpdateDefeatLabel("TDMDraw");
        screen->ShowReason(DefeatReason(), DefeatAdvice());
        animation = screen->Find<engine::Animator>();
    }
    return animation;
}

void PluginGameMode::AddMatchRewards(bool victory) const {
    Ref<RewardTracker> tracker = RewardTracker::instance;
    if (!tracker) return;
    if (IsMission() && PlayerController::GlobalPlayer) LogDamage(*PlayerController::GlobalPlayer);
    if (IsMission() || LocalPlayerDealtMostDamage()) tracker->AddBattleReward(RewardSource::MVP, true);
    tracker->AddBattleReward(RewardSource::MatchComplete, true);
    if (victory) tracker->AddBattleReward(RewardSource::TDMWin, true);
}

void PluginGameMode::HandOverResult(bool victory) {
    if (PlayerTeamId()) {
        _scoreUIBehaviour->ShowMatchResults(_matchResult); // which leaves for the hangar
    } else {
        Log::Error("Can't show match results - not team ids");
        MultiplayerUtilities::BackToHangar();
    }
    if (_tutorialModule->IsTutorialCompleted(TutorialType::battle))
        Keldrath::GameStatistics::OnBattleFinished(victory ? "Victory" : "Defeat", _battleEndType);
}
