// The states of an animator and the ways between them, a file in assets/art/clips/:
//
//     <animator start="Open">
//       <state name="Open" clip="box_open"/> <state name="Closed" clip="box_close" speed="2"/>
//       <go from="Open" to="Closed" when="Close" fade="0.1"/>
//     </animator>
//
// `when` names a bool or trigger (`!Close`: while it is off), or is `end`: the clip is over. `speed` is a number or
// names a float. Elements inside of a state are its behaviours.
#pragma once

#include "engine/motion/MotionClip.h"
#include "engine/templates/Assets.h"

namespace engine {

class Animator;

// Hears of a state. Derived ones are described with DATA and named in the graph's file.
struct StateBehaviour : Cloneable<StateBehaviour> {
    virtual void OnExit(Animator& animator) {}
};

class AnimatorGraph : public Referable {
public:
    static Ref<AnimatorGraph> Named(std::string_view name);
    static Ref<AnimatorGraph> Read(const SceneFile& file, std::string_view name); // throws FormatError

    struct Way {
        int to;
        String when;
        float fade;
    };
    struct State {
        String name;
        Ref<MotionClip> clip;
        float speed = 1;
        String speedFrom = ""; // the float that gives it
        std::vector<Ref<StateBehaviour>> behaviours;
        std::vector<Way> ways;
    };
    int IndexOf(std::string_view state) const; // -1: none

    String name;
    std::vector<State> states;
    int start = 0;
};

} // namespace engine
