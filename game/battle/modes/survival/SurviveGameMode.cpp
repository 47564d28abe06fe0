/*
 * Runs survival's waves: a request from the plug-in sets the wave's number and starts a countdown,
 * at whose end the bots are entered into the room and reported in one message. The number and the
 * remaining time are fields, so that they can be read while the routine waits.
 */
#include "game/battle/modes/survival/SurviveGameMode.h"

#include "engine/core/Time.h"
#include "engine/maths/Random.h"
#include "engine/templates/Assets.h"
#include "game/battle/match/MultiplayerBehaviour.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/modes/survival/SurvivalGameModesWavesSetting.h"
#include "sharedlogic/tables/Definitions.h"

COMPONENT(SurviveGameMode, BASE(VersusBotsGameMode))

const Ref<SurvivalGameModesWavesSetting>& SurviveGameMode::SurvivalGameModesWavesSetting() {
    // Loaded at the first call and kept from then on.
    if (!_survivalGameModesWavesSetting)
        _survivalGameModesWavesSetting =
            engine::Assets::Data<::SurvivalGameModesWavesSetting>("SurvivalGameModesWavesSetting");
    return _survivalGameModesWavesSetting;
}

void SurviveGameMode::CallRegisterPlayerLoaded() {
    Log::Info("CallRegisterPlayerLoaded()");
    if (MatchIsStarted()) return;
    if (MultiplayerUtilities::IsOffline())
        EnterMatch(true);
    else
        SendLevelLoaded(MultiplayerBehaviour::Instance()->MatchTime());
}

void SurviveGameMode::BeginMatch() {
    Log::Info("Begin match!");
    EnterMatch();
}

void SurviveGameMode::OnBotsWaveRequest(int wave) {
    // Requests count from 0 and waves from 1: request 0 brings wave 1.
    _currentWave = wave + 1;
    RequestNextBotsWave();
}

void SurviveGameMode::RequestNextBotsWave() {
    // A new request replaces a countdown that still runs, which would otherwise bring its own wave
    // as well.
    _waveRequest.Stop();
    _waveRequest = StartRoutine(WaitAndRequestBotsWave(_currentWave));
}

engine::Routine SurviveGameMode::WaitAndRequestBotsWave(int wave) {
    _currentWaitTime = WAIT_BEFORE_WAVE_SPAWN;
    while (_currentWaitTime > 0) {
        // Falls by the length of each frame, so it ends at 0 or slightly below, which readers take
        // as no countdown.
        _currentWaitTime -= engine::Time::Delta;
        co_await engine::EndOfFrame();
    }
    RequestBotsWave(wave);
}

void SurviveGameMode::RequestBotsWave(int wave) {
    constexpr int BotsTeam = 1;
    const auto& waves = _defs->SurviveModeWavesDefsDict;
    // The fallback takes the number of rows as a key, so the rows must be numbered from 1 without
    // gaps. With 10 rows, wave 14 takes row 10.
    const S::SurviveModeWavesDef& row = *waves.At(waves.Has(wave) ? wave : waves.Count()); // the last one repeats
    List<int32_t> viewIds, teams;
    for (int i = 0; i < row.BotsCount; ++i) {
        viewIds.Add(TakeBotViewId());
        teams.Add(BotsTeam);
        int tier = engine::Random::Shared().Range(row.MinMmTier, row.MaxMmTier + 1);
        MultiplayerUtilities::AddBot(viewIds.Last(), tier, BotsTeam);
    }
    // Comes after the loop, when each bot is already entered under its id.
    ReportWave(viewIds, teams);
}
