// Moves a value to another one over time.
//
//     Tween t = Tween::Scale(_panel, Vec3(1.2f), 0.2f).Ease(Ease::OutQuad).OnDone(this, [this] { Close(); });
//     co_await Tween::Alpha(_group, 0, 0.3f);
//
// It starts from the value that it finds after its delay, runs on while its object is inactive, and ends silently with
// it. A Tween is a handle: copies mean the same one, and one that is over does nothing.
#pragma once

#include "engine/core/Object.h"
#include "engine/motion/Ease.h"

#include <cmath>

namespace engine {

enum class LoopKind { Restart, PingPong };
inline constexpr int Endless = -1;

// Whose place or widget is moved: an object, or the object of a component.
class TweenTarget {
public:
    TweenTarget(Object& object) : _object(&object) {}
    TweenTarget(Component& component) : _object(&component.Owner()) {}
    TweenTarget(Component* component) : TweenTarget(*component) {}
    template <class T> TweenTarget(const Ref<T>& target) : TweenTarget(*target) {}
    Object* operator->() const { return _object; }
    operator Object*() const { return _object; }

private:
    Object* _object;
};

class Tween {
public:
    Tween() = default;

    static Tween LocalMove(TweenTarget target, Vec3 to, float seconds);
    static Tween LocalX(TweenTarget target, float to, float seconds);
    static Tween LocalY(TweenTarget target, float to, float seconds);
    static Tween Move(TweenTarget target, Vec3 to, float seconds); // in the world
    static Tween Anchored(TweenTarget target, Vec2 to, float seconds);
    static Tween SizeDelta(TweenTarget target, Vec2 to, float seconds);
    static Tween Scale(TweenTarget target, Vec3 to, float seconds);
    static Tween Rotate(TweenTarget target, Vec3 to, float seconds); // local Euler angles, the shortest way
    static Tween Turn(TweenTarget target, Vec3 by, float seconds);   // local Euler angles, beyond 360° too
    static Tween Alpha(TweenTarget target, float to, float seconds); // of its CanvasGroup, else of its graphic
    static Tween Fill(TweenTarget target, float to, float seconds);  // of its Image
    // The scale jumps by `amount` and swings back. `vibrato` counts the swings; `elasticity` says how far, from 0 to 1,
    // it swings to the other side.
    static Tween Punch(TweenTarget target, Vec3 amount, float seconds, int vibrato = 10, float elasticity = 1);

    // Any value that can be added and scaled; whole numbers are rounded.
    template <class Get, class Set, class T>
    static Tween Value(const Referable* owner, Get get, Set set, T to, float seconds) {
        using Kept = std::remove_cvref_t<decltype(get())>;
        return Make(owner, seconds,
                    [get, set, to = static_cast<Kept>(to), from = Kept()](float share, bool begins) mutable {
                        if (begins) from = get();
                        if constexpr (std::is_integral_v<Kept>)
                            set(static_cast<Kept>(std::lround(from + (static_cast<double>(to) - from) * share)));
                        else
                            set(share >= 1 ? to : from + (to - from) * share);
                    });
    }

    // Several tweens as one. Takes over those that it is given. Ends silently with any of their objects.
    static Tween Sequence();
    Tween Append(Tween next) const;               // after all others
    Tween Join(Tween beside) const;               // beginning with the last one added
    Tween Insert(float seconds, Tween one) const; // at that time
    Tween Pause(float seconds) const;

    Tween Ease(engine::Ease ease) const; // at first OutQuad; Linear for sequences
    Tween Ease(Curve curve) const;       // from 0 to 1, over time 0 to 1
    Tween Delay(float seconds) const;
    Tween Loop(int times = Endless, LoopKind kind = LoopKind::Restart) const;
    Tween RealTime() const;                                                 // whatever Time::Scale is
    Tween OnDone(const Referable* owner, std::function<void()> call) const; // not called once the owner is gone

    void Kill() const;   // leaves the value where it is, without OnDone
    void Finish() const; // jumps to the end, with it
    bool IsPlaying() const;
    Ref<Ending> Ended() const; // when it is over, in whatever way

    // What all others are made of: `apply` gets the eased share of the way; `begins` is true for the first call.
    static Tween Make(const Referable* owner, float seconds, std::function<void(float share, bool begins)> apply);

private:
    friend class TweenRunner;
    Tween(uint32_t slot, uint32_t number) : _slot(slot), _number(number) {}
    uint32_t _slot = 0, _number = 0;
};

} // namespace engine
