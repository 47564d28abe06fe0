// A colour over time, written "0:#FFFFFF 0.7:#FFFFFFC0 1:#FFFFFF00". Straight between its keys.
#pragma once

#include "engine/core/Types.h"

namespace engine {

struct ColourCurve {
    struct Key {
        float time;
        Colour colour;
        bool operator==(const Key&) const = default;
    };
    std::vector<Key> keys; // in order of time

    Colour At(float time) const; // white without keys
    bool operator==(const ColourCurve&) const = default;
};

ENGINE_TEXT_FORM(ColourCurve)

} // namespace engine
