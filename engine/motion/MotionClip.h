// A recorded movement: tracks move fields of an object and its children, events call handlers on the object that plays
// it. Clips are files in assets/art/clips/:
//
//     <clip length="0.4" loop="false">
//       <track path="Panel" field="UiTransform.scale" keys="0:0,0,0 0.3:1,1,1"/>
//       <event time="0.4" call="OnAnimationOver"/>
//     </clip>
//
// Numbers, vectors and colours blend between keys; other values change at their key.
#pragma once

#include "engine/core/Object.h"

namespace engine {

struct SceneFile;

struct ClipTrack {
    struct Key {
        float time;
        String text;
    };
    String path, component, field;
    std::vector<Key> keys; // in order of time
};

struct ClipEvent {
    float time;
    String call, argument; // without an argument the text is null
};

class MotionClip : public Referable {
public:
    static Ref<MotionClip> Named(std::string_view name); // a missing or damaged one gives none and a log line
    static Ref<MotionClip> Read(const SceneFile& file, std::string_view name); // throws FormatError

    String name;
    float length = 0;
    bool loop = false;
    std::vector<ClipTrack> tracks;
    std::vector<ClipEvent> events; // in order of time
};

// A clip on a certain object: knows the fields that the tracks move.
class ClipMotion {
public:
    ClipMotion() = default;
    ClipMotion(Ref<MotionClip> clip, Object& object);

    const Ref<MotionClip>& Clip() const { return _clip; }
    // Sets the fields as they are at that time. While a fade runs, `weight` below 1 blends with what they were at
    // first.
    void Apply(float time, float weight = 1);
    // Calls the handlers of events after `from`, up to and with `to`; both count on past the length.
    void RaiseEvents(float from, float to, Object& object) const;
    float Placed(float time) const; // within the clip: wrapped or held at the end

private:
    struct Moved {
        Ref<Component> component;
        const Field* field;
        std::vector<float> times;
        std::vector<std::array<float, 4>> points; // of fields that blend
        std::vector<Value> values;                // of others
        std::array<float, 4> before;
    };
    Ref<MotionClip> _clip;
    std::vector<Moved> _moved;
};

} // namespace engine
