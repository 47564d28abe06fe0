// Waiting in game code. A member function that returns `Routine` may `co_await` frames, seconds, tests and other
// routines; `StartRoutine` runs it. Parameters are values or Refs, never references, and no lambda with captures is a
// routine. g++ 12 destroys some temporaries of a co_await line twice: lambdas that hold a Ref or a text, and structs
// written in braces. Give them a name on a line of their own.
//
//     co_await Seconds(3);
//     co_await NextFrame();
//     co_await Until([this] { return _done; });
//     co_await FadeOut();                        // another routine
//     co_await Scenes::Load("hangar");           // whatever is an `Ending`, or has one
#pragma once

#include "base/Event.h"

#include <coroutine>
#include <exception>

namespace engine {

class Component;
class IScope;
class RoutineRunner;

// Something that routines can wait for: whoever finishes it calls `End`, and they go on at once.
class Ending : public Referable {
public:
    virtual ~Ending() = default;
    bool HasEnded() const { return _ended; }
    void End();

private:
    friend class RoutineRunner;
    struct Waiting {
        uint32_t slot, number;
    };
    std::vector<Waiting> _waiting;
    bool _ended = false;
};

// A routine under way, or one that is over.
class Running {
public:
    Running() = default;
    void Stop(); // the current step still finishes
    bool Done() const;

private:
    friend class RoutineRunner;
    friend class Component;
    Running(uint32_t slot, uint32_t number) : _slot(slot), _number(number) {}
    uint32_t _slot = 0, _number = 0;
};

namespace waits {
enum class Kind : uint8_t { None, Frame, EndOfFrame, Game, Real, Test, Ended, Routine };
struct Wait {
    Kind kind;
    float seconds = 0;
    bool (*test)(const void*) = nullptr;
    const void* tested = nullptr;
};
} // namespace waits

class [[nodiscard]] Routine {
public:
    struct promise_type {
        promise_type() = default;
        // A member function's routine also ends when its own component is destroyed.
        template <class First, class... Args> explicit promise_type(First&& self, Args&&...) {
            using Self = decltype(&self); // g++ makes a mess of First
            if constexpr (std::is_convertible_v<Self, Component*>)
                Belong(self);
            else if constexpr (std::is_convertible_v<Self, const Referable*>)
                owner = WeakRef<const Referable>(&self);
        }
        Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { error = std::current_exception(); }

        static void* operator new(size_t size);
        static void operator delete(void* memory, size_t size);

        void Belong(Component& component);

        Component* component = nullptr; // whose function it is
        WeakRef<const Referable> owner; // the same, when that is no component
        Ref<IScope> scope;              // ends this routine before its next step
        std::coroutine_handle<promise_type> outer;
        std::exception_ptr error;
        bool isBroken = false; // ends without another step
    };
    using Handle = std::coroutine_handle<promise_type>;

    Routine() = default;
    Routine(Routine&& other) noexcept : _handle(std::exchange(other._handle, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(_handle, other._handle);
        return *this;
    }
    ~Routine() {
        if (Handle handle = std::exchange(_handle, nullptr)) handle.destroy();
    }

private:
    friend class CoroutineExtensions;
    friend class RoutineRunner;
    friend class RoutineWait;
    explicit Routine(Handle handle) : _handle(handle) {}
    Handle _handle;
};

// Base of what stands behind co_await. Trivial to destroy, see above.
class PlainWait {
public:
    constexpr explicit PlainWait(waits::Wait wait) : _wait(wait) {}
    bool await_ready() const noexcept { return false; }
    void await_suspend(Routine::Handle handle) const;
    void await_resume() const noexcept {}

protected:
    waits::Wait _wait;
};

inline PlainWait NextFrame() { return PlainWait({waits::Kind::Frame}); }
inline PlainWait EndOfFrame() { return PlainWait({waits::Kind::EndOfFrame}); }
inline PlainWait Seconds(float seconds) { return PlainWait({waits::Kind::Game, seconds}); }
inline PlainWait RealSeconds(float seconds) { return PlainWait({waits::Kind::Real, seconds}); }

// Tested at once, then in every frame.
template <class Test> class Until {
    static_assert(std::is_trivially_destructible_v<Test>,
                  "this lambda holds a Ref, text or the like: give it a name first, then write Until(std::ref(name))");

public:
    explicit Until(Test test) : _test(test) {}
    bool await_ready() const { return _test(); }
    void await_suspend(Routine::Handle handle) const {
        PlainWait({waits::Kind::Test, 0,
                   [](const void* test) { return static_cast<bool>((*static_cast<const Test*>(test))()); }, &_test})
            .await_suspend(handle);
    }
    void await_resume() const noexcept {}

private:
    Test _test;
};

class RoutineWait {
public:
    explicit RoutineWait(Routine& routine) : _inner(routine._handle) {}
    bool await_ready() const { return !_inner; }
    void await_suspend(Routine::Handle handle) const;
    void await_resume() const; // an exception of the inner routine goes on here

private:
    Routine::Handle _inner;
};
class EndingWait {
public:
    explicit EndingWait(Ending* ending) : _ending(ending) {}
    bool await_ready() const { return !_ending || _ending->HasEnded(); }
    void await_suspend(Routine::Handle handle) const;
    void await_resume() const noexcept {}

private:
    Ending* _ending;
};
class RunningWait {
public:
    explicit RunningWait(Running running) : _running(running) {}
    bool await_ready() const { return _running.Done(); }
    void await_suspend(Routine::Handle handle) const;
    void await_resume() const noexcept {}

private:
    Running _running;
};

inline RoutineWait operator co_await(Routine&& routine) { return RoutineWait(routine); }
inline RoutineWait operator co_await(Routine& routine) { return RoutineWait(routine); }
inline RunningWait operator co_await(Running running) { return RunningWait(running); }
template <std::derived_from<Ending> T> EndingWait operator co_await(const Ref<T>& ending) {
    return EndingWait(ending.TryGet());
}
// Handles such as tweens, whose `Ended()` gives a Ref to an Ending that somebody else keeps.
template <class T>
requires requires(const T& waited) {
    { waited.Ended() } -> std::convertible_to<Ref<Ending>>;
}
EndingWait operator co_await(const T& waited) { return EndingWait(Ref<Ending>(waited.Ended()).TryGet()); }

} // namespace engine
