// Inside of the engine: moves on all clip players and animators that are on, in the order of their enabling.
#pragma once

#include <variant>
#include <vector>

namespace engine {

class Animator;
class ClipPlayer;

class MotionStep {
public:
    static void Add(ClipPlayer& player) { _all.emplace_back(&player); }
    static void Add(Animator& animator) { _all.emplace_back(&animator); }
    template <class T> static void Remove(T& one) {
        for (auto& entry : _all)
            if (entry == One(&one)) entry = static_cast<T*>(nullptr);
    }
    static void Run();

private:
    using One = std::variant<ClipPlayer*, Animator*>;
    static inline std::vector<One> _all;
};

} // namespace engine
