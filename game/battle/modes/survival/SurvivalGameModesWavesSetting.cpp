/*
 * Finds a wave's bot settings by its number.
 */
#include "game/battle/modes/survival/SurvivalGameModesWavesSetting.h"

#include "engine/core/Class.h"

DATA(WaveSetting, FIELD(BotsCount), FIELD(MinMmTier), FIELD(MaxMmTier))
DATA(SurvivalGameModesWavesSetting, FIELD(Settings))

const WaveSetting& SurvivalGameModesWavesSetting::GetBotsParamsByWave(int wave) const {
    // With the keys 1, 2 and 3 in that order, wave 7 takes entry 3. The map must not be empty.
    return *Settings.At(Settings.Has(wave) ? wave : Settings.Keys().Last());
}
