// Inside of the engine: keeps all tweens and moves them on, once a frame.
#pragma once

#include "engine/motion/Tween.h"

#include <deque>

namespace engine {

struct TweenState {
    uint32_t number = 1; // of the handles that mean this one
    bool playing = false, over = true, within = false, begun = false, real = false, pingPong = false,
         isSequence = false, owned = false;
    WeakRef<const Referable> owner;
    std::function<void(float, bool)> apply;
    std::function<void()> onDone;
    Ref<Ending> ended;
    Ease ease = Ease::OutQuad;
    Curve curve;
    float time = 0, seconds = 0, delay = 0;
    int loops = 1, cycle = 0, madeInFrame = 0;

    struct Part { // of a sequence, in order of time
        float from;
        uint32_t slot;
        bool done;
    };
    std::vector<Part> parts;
    float lastFrom = 0, at = 0; // where the last one added begins; where the sequence stands
};

class TweenRunner {
public:
    static TweenState* Find(const Tween& tween); // none when it is over
    static Tween New();
    static void Add(const Tween& sequence, float from, const Tween& part);
    static void End(TweenState& tween, bool done);
    static void Finish(TweenState& tween);
    static void Step();
    static void Stop();

private:
    static bool PlayTo(TweenState& tween, float time); // true at its end
    static void PlayParts(TweenState& sequence, float time);
    static bool IsAlive(const TweenState& tween);
    static float LengthOf(const TweenState& tween);
    static void DropParts();
    static void Free(uint32_t slot);

    static inline std::deque<TweenState> _tweens; // their places do not change
    static inline std::vector<uint32_t> _free, _playing;
};

} // namespace engine
