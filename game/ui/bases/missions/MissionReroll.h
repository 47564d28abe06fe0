// Replacing a mission that has not begun for a video, from its row or from its briefing: three times, counted anew 22
// hours after the first.
#pragma once

#include "base/String.h"

#include <functional>

namespace Keldrath::MissionReroll {

constexpr int32_t Limit = 3;

int32_t CountAt(int64_t now); // how many are used; all three are forgotten once their time is over
// Asks, plays the video and replaces the mission, or says why it cannot.
void Offer(int32_t count, const String& baseId, const String& missionId, std::function<void()> rerolled);

} // namespace Keldrath::MissionReroll
