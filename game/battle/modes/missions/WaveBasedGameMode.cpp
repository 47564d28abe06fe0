/*
 * Runs a mission as numbered waves. At the start it reads the wave marks from the bots table, and
 * the panel and the plug-in both get them from that one list. When the match begins it brings wave
 * 0 itself; later waves come through OnBotsWaveRequest, which adds one to the plug-in's number, so
 * request 0 brings wave 1.
 */
#include "game/battle/modes/missions/WaveBasedGameMode.h"

#include "engine/motion/Animator.h"
#include "game/battle/hud/modes/UIWaveBasedGameModePanel.h"
#include "game/battle/launch/ConnectAndJoinRandom.h"
#include "sharedlogic/tables/Definitions.h"

COMPONENT(WaveBasedGameMode, BASE(MissionGameMode))

static const char* Flag(bool value) { return value ? "True" : "False"; }

int WaveBasedGameMode::MatchTime() const { return CurrentMissionVariationDef()->RoundTime; }

void WaveBasedGameMode::OnStarted() {
    MissionGameMode::OnStarted();
    // The marks must be there before the panel, which gets this mode and can read them.
    FindWaveMarks();
    Log::Info("WaveBasedGameMode : Start() - WavesProgress: {}", _wavesProgress.size());
    LoadUiPanel();
}

// Makes one mark per wave of this mission, in table order. Rows for wave 1 at 0.3, wave 1 again
// and wave 2 at 0.7 with a special ship give the marks 0.3 and 0.7, the second a boss. It appends
// without clearing, so a second call would double the marks.
void WaveBasedGameMode::FindWaveMarks() {
    String mission = CurrentMissionVariationDef()->Id.ToLower();
    List<int32_t> waves; // the number of each mark
    for (const Ref<S::CampaignBotsDef>& row : _defs->CampaignBotsDefs) {
        // A wave that comes at progress 0 needs no mark. The null test must stand before ToLower.
        if (row->WaveSpawnProgress <= 0 || row->MissionDifficultyId.IsNull() ||
            row->MissionDifficultyId.ToLower() != mission)
            continue;
        // The first row of a wave sets its percentage; later ones can only make it a boss.
        if (!waves.Contains(row->Wave)) {
            waves.Add(row->Wave);
            _wavesProgress.push_back({.Percent = row->WaveSpawnProgress, .IsBoss = false});
        }
        // `waves` and `_wavesProgress` grow together, so an index in one fits the other.
        if (row->IsSpecialShip && row->Wave >= 1)
            _wavesProgress[static_cast<size_t>(waves.IndexOf(row->Wave))].IsBoss = true;
    }
}

void WaveBasedGameMode::LoadUiPanel() {
    LoadPanel("UIWaveBasedGameModePanel")->Find<UIWaveBasedGameModePanel>()->Init(this);
}

void WaveBasedGameMode::CallRegisterPlayerLoaded() {
    Log::Info("WaveBasedGameMode : CallRegisterPlayerLoaded. MatchIsStarted? {}", Flag(MatchIsStarted()));
    MissionGameMode::CallRegisterPlayerLoaded();
}

void WaveBasedGameMode::OnServerMessage(const ServerMessage& message) {
    if (message.BeginMatch) Log::Info("WaveBasedGameMode : OnServerMessage - BeginMatch");
    if (message.StartMatch) Log::Info("WaveBasedGameMode : OnServerMessage - StartMatch");
    MissionGameMode::OnServerMessage(message);
    if (message.WavesProgressUpdate) _wavesTotalProgress = message.WavesProgressUpdate->Progress;
}

void WaveBasedGameMode::BeginMatch() {
    Log::Info("WaveBasedGameMode : BeginMatch()");
    List<float> marks;
    for (const WaveVisualParams& wave : _wavesProgress) marks.Add(wave.Percent);
    SendMissionInfo(SPECIAL_SHIP_PHOTON_VIEWID, marks);
    EnterMatch();
    RequestBotsWave(0);
}

void WaveBasedGameMode::RequestBotsWave(int wave) {
    Log::Info("WaveBasedGameMode : RequestBotsWave  - {}", wave);
    BotRows rows = BeginWave(wave);
    Log::Info("...found  {} bots for that wave", rows.Count());
    // A wave without rows spawns nothing here, while objective missions pass even an empty one on.
    if (!rows.IsEmpty()) SpawnBots(rows, true);
}

void WaveBasedGameMode::OnResultsCalled() {
    bool victory = _matchResult == MatchResult::WIN;
    Log::Info("WaveBasedGameMode : ShowDelayedResults: _matchResult? {} victory? {}", EnumText(_matchResult),
              Flag(victory));
    MissionGameMode::OnResultsCalled();
}

Ref<engine::Animator> WaveBasedGameMode::ShowResultScreen(bool victory) {
    Log::Info("WaveBasedGameMode : ShowDelayedResults: Show {} {}", victory ? "VictoryScreen" : "DefeatScreen",
              Flag(victory));
    return MissionGameMode::ShowResultScreen(victory);
}

bool WaveBasedGameMode::ShouldRegisterResult(bool victory) const {
    const String& event = ConnectAndJoinRandom::GameModeDefId;
    // A defeat counts only if the id is set and names an event in the table.
    return victory || (!event.IsNullOrEmpty() && _defs->GameModeEventDefDict.Has(event));
}
