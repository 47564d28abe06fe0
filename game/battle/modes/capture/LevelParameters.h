// What a level proposes to the plug-in for its matches. They lie on the object of the battle-scene controller.
#pragma once

#include "engine/core/Behaviour.h"

class LevelParameters : public engine::Behaviour {
public:
    int32_t MatchTime = 60;                // seconds, of capture matches
    List<int32_t> PointsPerKill{6, 9, 12}; // in the first half, the second half, the last minute
};

class CpLevelParameters : public LevelParameters {
public:
    float CaptureSpeed = 80; // these three in percent a second, before the vessels' multipliers
    float RecaptureSpeed = 250;
    float ReleaseSpeed = 500;
    float CapturePoints = 5; // seconds for each point that an owned zone gives
};
