// The easing of the battle camera's arm and zoom, tuned at 30 frames a second and equally fast at any other rate.
#pragma once

#include "engine/core/Time.h"
#include "engine/maths/Maths.h"

constexpr float TunedFrame = 1.f / 30;

// `value` after this frame, when a tuned frame takes it `share` of the way to `goal`.
inline float GlideBy(float share, float value, float goal) {
    return engine::Lerp(goal, value, std::pow(1 - engine::Clamp01(share), engine::Time::Delta / TunedFrame));
}

inline float Glide(float value, float goal, float rate) {
    return GlideBy(engine::SmoothStep(0, 1, rate * TunedFrame), value, goal);
}
