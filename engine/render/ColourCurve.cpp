/*
 * Evaluates a colour curve and converts it from and to text. `At` relies on rising times, which
 * `Read` enforces.
 */
#include "engine/render/ColourCurve.h"

#include <algorithm>

namespace engine {

Colour ColourCurve::At(float time) const {
    if (keys.empty()) return {};
    if (time <= keys.front().time) return keys.front().colour;
    for (size_t i = 1; i < keys.size(); i++) {
        const Key &a = keys[i - 1], &b = keys[i];
        if (time >= b.time) continue;
        // Never divides by zero for a curve that was read, as equal times are refused there. With
        // keys at 0.5 and 1, time 0.75 gives 0.5, an even mix.
        float t = (time - a.time) / (b.time - a.time);
        return a.colour * (1 - t) + b.colour * t;
    }
    return keys.back().colour;
}

ColourCurve TextForm<ColourCurve>::Read(std::string_view text) {
    ColourCurve curve;
    while (!text.empty()) {
        size_t end = std::min(text.find(' '), text.size());
        std::string_view word = text.substr(0, end);
        // The last word has no space after it, so the step must not pass the end.
        text.remove_prefix(std::min(end + 1, text.size()));
        // Several spaces in a row give empty words. An empty text gives a curve without keys.
        if (word.empty()) continue;
        size_t colon = word.find(':');
        if (colon == word.npos) throw FormatError(fmt::format("\"{}\" is no time:colour", word));
        float time = TextForm<float>::Read(word.substr(0, colon));
        if (!curve.keys.empty() && time <= curve.keys.back().time)
            throw FormatError("the times of a colour curve must rise");
        curve.keys.push_back({time, TextForm<Colour>::Read(word.substr(colon + 1))});
    }
    return curve;
}

std::string TextForm<ColourCurve>::Write(const ColourCurve& curve) {
    std::string text;
    for (const ColourCurve::Key& key : curve.keys)
        text += fmt::format("{}{}:{}", text.empty() ? "" : " ", TextForm<float>::Write(key.time),
                            TextForm<Colour>::Write(key.colour));
    return text;
}

} // namespace engine
