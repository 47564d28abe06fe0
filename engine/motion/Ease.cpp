/*
 * Works out an easing from its place in the enum, so the order there matters: Linear, then threes
 * of In, Out and InOut.
 */
#include "engine/motion/Ease.h"

#include <cmath>
#include <numbers>

namespace engine {

float Eased(Ease ease, float share) {
    if (ease == Ease::Linear) return share;
    // OutCubic is 8: row 7, power 3, case 1. A share of 0.5 gives 1 - 0.125 = 0.875.
    int row = static_cast<int>(ease) - 1, power = row / 3 + 1; // power 1 stands for the sine
    auto gather = [power](float t) {
        return power == 1 ? 1 - std::cos(t * std::numbers::pi_v<float> / 2) : std::pow(t, static_cast<float>(power));
    };
    switch (row % 3) {
    case 0: return gather(share);
    case 1: return 1 - gather(1 - share);
    default: return share < 0.5f ? gather(share * 2) / 2 : 1 - gather(2 - share * 2) / 2;
    }
}

} // namespace engine
