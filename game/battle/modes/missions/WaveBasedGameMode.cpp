#include "game/battle/modes/missions/WaveBasedGameMode.h"

#include "game/battle/hud/modes/UIWaveBasedGameModePanel.h"
#include "game/battle/launch/ConnectAndJoinRandom.h"
#include "sharedlogic/tables/Definitions.h"

COMPONENT(WaveBasedGameMode, BASE(MissionGameMode))

int WaveBasedGameMode::MatchTime() const { return CurrentMissionVariationDef()->RoundTime; }

void WaveBasedGameMode::OnStarted() {
    MissionGameMode::OnStarted();
    FindWaveMarks();
    Log::Info("WaveBasedGameMode : Start() - WavesProgress: {}", _wavesProgress.size());
    LoadUiPanel();
}

void WaveBasedGameMode::FindWaveMarks() {
    String mission = CurrentMissionVariationDef()->Id.ToLower();
    List<int32_t> waves; // the number of each mark
    for (const Ref<S::CampaignBotsDef>& row : _defs->CampaignBotsDefs) {
        if (row->WaveSpawnProgress <= 0 || row->MissionDifficultyId.IsNull() ||
            row->MissionDifficultyId.ToLower() != mission)
            continue;
        if (!waves.Contains(row->Wave)) {
            waves.Add(row->Wave);
            _wavesProgress.push_back({.Percent = row->WaveSpawnProgress, .IsBoss = false});
        }
        if (row->IsSpecialShip && row->Wave >= 1)
            _wavesProgress[static_cast<size_t>(waves.IndexOf(row->Wave))].IsBoss = true;
    }
}

void WaveBasedGameMode::LoadUiPanel() {
    LoadPanel("UIWaveBasedGameModePanel")->Find<UIWaveBasedGameModePanel>()->Init(this);
}

void WaveBasedGameMode::OnServerMessage(const ServerMessage& message) {
    MissionGameMode::OnServerMessage(message);
    if (message.WavesProgressUpdate) _wavesTotalProgress = message.WavesProgressUpdate->Progress;
}

void WaveBasedGameMode::BeginMatch() {
    List<float> marks;
    for (const WaveVisualParams& wave : _wavesProgress) marks.Add(wave.Percent);
    SendMissionInfo(SPECIAL_SHIP_PHOTON_VIEWID, marks);
    EnterMatch();
    RequestBotsWave(0);
}

void WaveBasedGameMode::RequestBotsWave(int wave) {
    if (BotRows rows = BeginWave(wave); !rows.IsEmpty()) SpawnBots(rows, true);
}

bool WaveBasedGameMode::ShouldRegisterResult(bool victory) const {
    const String& event = ConnectAndJoinRandom::GameModeDefId;
    return victory || (!event.IsNullOrEmpty() && _defs->GameModeEventDefDict.Has(event));
}
