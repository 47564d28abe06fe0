/*
 * Builds curves from keys and evaluates them with a binary search, which needs the keys in order
 * of time. The constructor sorts them, Add inserts in place and Read rejects a key that goes back
 * in time, while Lines takes its points as already ordered. Straighten works out the slopes for
 * Lines and for text keys that give none.
 */
#include "engine/maths/Curve.h"

#include <cmath>

namespace engine {

Curve::Curve(std::vector<CurveKey> keys) : _keys(std::move(keys)) {
    std::stable_sort(_keys.begin(), _keys.end(), [](const CurveKey& a, const CurveKey& b) { return a.time < b.time; });
}

// Keys at the same time get slope 0 instead of a division by zero. `out` and `in` choose which
// side is overwritten, so slopes given by hand survive.
static void Straighten(CurveKey& from, CurveKey& to, bool out, bool in) {
    float slope = to.time > from.time ? (to.value - from.value) / (to.time - from.time) : 0;
    if (out) from.out = slope;
    if (in) to.in = slope;
}

Curve Curve::Lines(std::initializer_list<Vec2> points) {
    Curve curve;
    for (Vec2 point : points) curve._keys.push_back({point.x, point.y});
    for (size_t i = 1; i < curve._keys.size(); i++) Straighten(curve._keys[i - 1], curve._keys[i], true, true);
    return curve;
}

Curve Curve::Smooth(float fromTime, float from, float toTime, float to) {
    return Curve({{fromTime, from}, {toTime, to}});
}

void Curve::Add(CurveKey key) {
    auto after = [](float time, const CurveKey& one) { return time < one.time; };
    // Goes behind keys of equal time, the same order that the stable sort keeps.
    _keys.insert(std::upper_bound(_keys.begin(), _keys.end(), key.time, after), key);
}

float Curve::At(float time) const {
    if (_keys.empty()) return 0;
    if (time <= _keys.front().time) return _keys.front().value;
    // Written as a negation so that a NaN time ends here too. Past this line there is a key later
    // than `time` and one before it.
    if (!(time < _keys.back().time)) return _keys.back().value;
    auto after = [](float t, const CurveKey& one) { return t < one.time; };
    const CurveKey* b = &*std::upper_bound(_keys.begin(), _keys.end(), time, after);
    const CurveKey* a = b - 1;
    // An infinite slope would make the polynomial useless, so it holds the value until the next
    // key.
    if (std::isinf(a->out) || std::isinf(b->in)) return a->value; // a step
    float length = b->time - a->time, t = (time - a->time) / length, t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * a->value + (t3 - 2 * t2 + t) * length * a->out + (3 * t2 - 2 * t3) * b->value +
           (t3 - t2) * length * b->in;
}

Curve TextForm<Curve>::Read(std::string_view text) {
    std::vector<CurveKey> keys;
    std::vector<bool> straight;
    while (true) {
        size_t from = text.find_first_not_of(" \t\r\n");
        if (from == text.npos) break;
        text.remove_prefix(from);
        std::string_view key = text.substr(0, text.find_first_of(" \t\r\n"));
        text.remove_prefix(key.size());
        float parts[4] = {};
        int count = 0;
        for (std::string_view rest = key; count < 4; count++) {
            size_t colon = rest.find(':');
            parts[count] = TextForm<float>::Read(rest.substr(0, colon));
            if (colon == rest.npos) break;
            rest.remove_prefix(colon + 1);
        }
        // `count` is the number of colons and stops at 4, so a fifth part is refused as well.
        if (count != 1 && count != 3)
            throw FormatError(fmt::format("expected time:value or time:value:in:out, found \"{}\"", key));
        if (!keys.empty() && parts[0] < keys.back().time)
            throw FormatError(fmt::format("the key \"{}\" is out of order", key));
        keys.push_back({parts[0], parts[1], parts[2], parts[3]});
        straight.push_back(count == 1);
    }
    // For "0:0 0.3:1.2:0:0 1:1" the first key leaves with 1.2 / 0.3 = 4, the second keeps its
    // zeros and the last arrives with -0.2 / 0.7.
    for (size_t i = 1; i < keys.size(); i++) Straighten(keys[i - 1], keys[i], straight[i - 1], straight[i]);
    return Curve(std::move(keys));
}

std::string TextForm<Curve>::Write(const Curve& curve) {
    std::string text;
    for (const CurveKey& key : curve.Keys())
        text += fmt::format("{}{}:{}:{}:{}", text.empty() ? "" : " ", key.time, key.value, key.in, key.out);
    return text;
}

} // namespace engine
