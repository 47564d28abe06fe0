// The missions that are fought wave after wave: guard, skirmish and boss fight. Wave 0 comes when the match begins; the
// plug-in asks for each later one when the mission's progress reaches its mark, or the wave before it is beaten.
#pragma once

#include "game/battle/modes/missions/MissionGameMode.h"

class WaveBasedGameMode : public MissionGameMode {
public:
    struct WaveVisualParams {
        float Percent; // the progress, 0 to 1, at which the wave comes
        bool IsBoss;
    };

    const std::vector<WaveVisualParams>& WavesProgress() const { return _wavesProgress; } // wave 0 has no entry
    float WavesTotalProgress() const { return _wavesTotalProgress; }
    int MatchTime() const; // seconds
    int GetCurrentWaveIndex() const { return GetCurrentSpawnPointsListIndex(); }
    void CallRegisterPlayerLoaded() override;

protected:
    void OnStarted() override;
    void OnServerMessage(const ServerMessage& message) override;
    void BeginMatch() override;
    void OnBotsWaveRequest(int wave) override { RequestBotsWave(wave + 1); }
    bool ShouldRegisterResult(bool victory) const override; // events also pay for a defeat
    void OnResultsCalled() override;
    Ref<engine::Animator> ShowResultScreen(bool victory) override;
    virtual void LoadUiPanel();

private:
    void FindWaveMarks();
    void RequestBotsWave(int wave);

    std::vector<WaveVisualParams> _wavesProgress;
    float _wavesTotalProgress = 0;
};
