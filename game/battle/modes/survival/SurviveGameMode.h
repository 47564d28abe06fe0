// Survival: waves of bots without end, each after a short countdown, which the HUD shows. It always ends as a loss, and
// counts only when the player has scored.
#pragma once

#include "game/battle/modes/missions/VersusBotsGameMode.h"

class SurvivalGameModesWavesSetting;

class SurviveGameMode : public VersusBotsGameMode {
public:
    static constexpr float WAIT_BEFORE_WAVE_SPAWN = 5; // seconds

    int CurrentWave() const { return _currentWave; }           // from 1; during a countdown the one that comes
    float CurrentWaitTime() const { return _currentWaitTime; } // 0 or less outside a countdown
    float CurrentWaitTimeNormalized() const { return _currentWaitTime / WAIT_BEFORE_WAVE_SPAWN; }
    const Ref<::SurvivalGameModesWavesSetting>& SurvivalGameModesWavesSetting();

    void CallRegisterPlayerLoaded() override;

protected:
    void BeginMatch() override;
    void OnBotsWaveRequest(int wave) override;
    void OnFinishMatchServerMessage(const VelkarisPlugin::DataTypes::FinishMatch&) override {
        FinishWith(Keldrath::MatchResult::LOSE);
    }
    bool ShouldRegisterResult(bool /*victory*/) const override { return PlayerScore > 0; }

private:
    void RequestNextBotsWave();
    engine::Routine WaitAndRequestBotsWave(int wave);
    void RequestBotsWave(int wave);

    int _currentWave = 0;
    float _currentWaitTime = 0;
    engine::Running _waveRequest;
    Ref<::SurvivalGameModesWavesSetting> _survivalGameModesWavesSetting;
};
