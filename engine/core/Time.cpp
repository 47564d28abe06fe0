/*
 * Sums up frame lengths as doubles and publishes them as floats, so that rounding does not build
 * up.
 */
#include "engine/core/Time.h"

#include <algorithm>

namespace engine {

void Time::Advance(double realSeconds) {
    constexpr double Longest = 1.0 / 6;
    // Capped first, then scaled: 0.5 s at Scale 2 gives a Delta of 1/3, while RealDelta stays 0.5.
    double scaled = std::min(realSeconds, Longest) * static_cast<double>(Scale);
    _real += realSeconds;
    _game += scaled;
    RealDelta = static_cast<float>(realSeconds);
    Real = static_cast<float>(_real);
    Delta = static_cast<float>(scaled);
    Game = static_cast<float>(_game);
    SinceSceneLoad = static_cast<float>(_game - _sceneLoaded);
    FrameNumber++;
}

void Time::Reset() {
    Delta = Game = RealDelta = Real = StepTime = SinceSceneLoad = 0;
    Scale = 1;
    StepCount = FrameNumber = 0;
    TargetRate = 30;
    _game = _real = _stepsDue = _sceneLoaded = 0;
}

} // namespace engine
