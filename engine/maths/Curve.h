// A value over time, drawn by hand in templates: "0:0 0.3:1.2:0:0 1:1" are keys `time:value[:in:out]` with slopes. Runs
// as cubic Hermite pieces; outside of its keys it keeps the end value. Slopes not given make straight lines.
#pragma once

#include "engine/core/Types.h"

namespace engine {

struct CurveKey {
    float time = 0, value = 0;
    float in = 0, out = 0; // slopes on both sides
    bool operator==(const CurveKey&) const = default;
};

class Curve {
public:
    Curve() = default;
    explicit Curve(std::vector<CurveKey> keys);                              // put in order of time
    static Curve Lines(std::initializer_list<Vec2> points);                  // time and value
    static Curve Smooth(float fromTime, float from, float toTime, float to); // flat at both ends

    float At(float time) const; // 0 without keys
    float operator()(float time) const { return At(time); }
    const std::vector<CurveKey>& Keys() const { return _keys; }
    bool IsEmpty() const { return _keys.empty(); }
    float Length() const { return _keys.empty() ? 0 : _keys.back().time; } // the last key's time
    void Add(CurveKey key);
    bool operator==(const Curve&) const = default;

private:
    std::vector<CurveKey> _keys;
};

ENGINE_TEXT_FORM(Curve)

} // namespace engine
