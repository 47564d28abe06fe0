/*
 * Lays out a row of badges whose size and spacing grow from a least share up to the full measure,
 * slowly at first and steeply at the end.
 */
#include "game/legacy/widgets/ExponentialAlignment.h"

COMPONENT(ExponentialAlignment, FIELD(_badgeRatio), FIELD(_minScale), FIELD(_minOffset), FIELD(_minColumnScale))

std::vector<ExponentialAlignment::BadgePlace> ExponentialAlignment::PlacesOf(int count, Vec2 container) const {
    // With this weight `grown` runs from `least` at share 0 to 1 at share 1: a least of 0.2 weighs
    // 0.25, and 0.25 / 1.25 is 0.2 again. `least` must stay below 1.
    auto weight = [](float least) { return least / (1 - least); };
    auto grown = [](float share, float weight) { return (share + weight) / (weight + 1); };
    // A single badge has no gap, and 1 avoids dividing by zero.
    float gaps = static_cast<float>(std::max(1, count - 1));
    float stride = container.x / gaps / ((_minOffset + 1) * 0.5f), height = container.y * _badgeRatio;
    std::vector<BadgePlace> places;
    for (float x = 0; static_cast<int>(places.size()) < count;) {
        // The cube keeps early shares small: five badges get 0, 1/64, 1/8, 27/64 and 1.
        float share = std::pow(static_cast<float>(places.size()) / gaps, 3.f);
        places.push_back(
            {x, height * grown(share, weight(_minScale)) * 0.5f, height * grown(share, weight(_minColumnScale))});
        x += stride * grown(share, weight(_minOffset));
    }
    return places;
}
