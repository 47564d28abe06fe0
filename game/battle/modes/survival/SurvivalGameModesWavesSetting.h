// The older form of survival's waves, a data asset. Matches take theirs from the table "SurvivalModeSettings".
#pragma once

#include "base/Map.h"
#include "base/Ref.h"

struct WaveSetting : Referable {
    int32_t BotsCount = 0;
    int32_t MinMmTier = 0, MaxMmTier = 0;
};

class SurvivalGameModesWavesSetting : public Referable {
public:
    Map<int32_t, Ref<WaveSetting>> Settings; // by wave

    const WaveSetting& GetBotsParamsByWave(int wave) const; // the last entry for a wave without one
};
