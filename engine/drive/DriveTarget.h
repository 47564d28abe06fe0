// What a step of the driver points at:
//
//     screen NAME        an active object of that name directly under a root canvas
//     Panel/Ok           the end of an object's path; /Panel/Ok the whole
//     tag:HudInput       text:"Play", the whole of a visible text
//     TARGET#2           the second match; without it there must be one only
//     at 960,540         a point in units of 1920×1080 from the lower left
//
// Names with blanks stand in quotes.
#pragma once

#include "engine/core/Object.h"

#include <optional>

namespace engine {

// A line of the driver, taken apart word by word. What does not fit is a FormatError.
class DriveWords {
public:
    explicit DriveWords(std::string_view line) : _left(line) { SkipBlanks(); }
    bool IsEmpty() const { return _left.empty(); }
    std::string Next(std::string_view wanted); // `wanted` says what is missing: "a target"
    std::string Rest() { return std::string(std::exchange(_left, {})); }
    bool Take(std::string_view word); // only if it comes next
    float Seconds(std::optional<float> otherwise = {});
    Vec2 Point();
    String Quoted();

private:
    void SkipBlanks();
    std::string_view _left;
};

class DriveTarget {
public:
    static DriveTarget Read(DriveWords& words);
    static DriveTarget Read(const String& text); // nothing may follow
    static Vec2 ToScreen(Vec2 units);            // of 1920×1080

    bool IsPoint() const { return _kind == Point; }
    Vec2 ScreenPoint() const { return ToScreen(_point); }
    const String& Text() const { return _text; } // as written
    bool IsVisible() const;                      // it, or with a number that match; several will do
    // The visible object, or none with the reason.
    Ref<Object> Find(String& reason) const;

private:
    enum Kind { Path, Screen, Tag, Written, Point };
    bool Matches(const Object& object) const;
    std::vector<Ref<Object>> Visible() const;

    Kind _kind = Path;
    String _text, _name;
    int _number = 0; // of the match; 0: the only one
    Vec2 _point;
};

} // namespace engine
