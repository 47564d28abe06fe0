// Lengths and masses as readers know them: feet and long tons in American English, metres and tonnes elsewhere.
#pragma once

namespace Keldrath {

class ValueLocalization {
public:
    static constexpr float FOOT = 0.3048f;     // metres
    static constexpr float LONGTON = 1.01605f; // tonnes

    static float SetLenght(float metres);
    static float SetMass(float tonnes);
};

} // namespace Keldrath
