/*
 * Finds which callbacks a behaviour class overrides and raises them with exceptions caught and
 * logged. `Class::FindCallbacks` compares a made component's virtual functions with those of a
 * plain Behaviour and keeps the result as bits, numbered as in `Callback`. `Tell` tests the
 * object's bits first, then each component's state and its class's bits, before it makes a virtual
 * call. Overlay, Paused, Focus and Quit concern no single object and go through `Life::ForAll`
 * instead.
 */
#include "engine/core/Behaviour.h"

#include "engine/core/Life.h"

#include <cstring>
#include <cxxabi.h>

namespace engine {

COMPONENT(Behaviour)

void Behaviour::OnStarted() {}
// These bodies do nothing, but their addresses matter: a class whose slot still holds the same
// address counts as not overriding that callback.
void Behaviour::OnPhysicsStep() {}
void Behaviour::OnFrame() {}
void Behaviour::OnLateFrame() {}
void Behaviour::OnTriggerEnter(Collider&) {}
void Behaviour::OnTriggerStay(Collider&) {}
void Behaviour::OnTriggerExit(Collider&) {}
void Behaviour::OnCollisionEnter(const Collision&) {}
void Behaviour::OnCollisionStay(const Collision&) {}
void Behaviour::OnCollisionExit(const Collision&) {}
void Behaviour::OnParticleHit(Object&) {}
void Behaviour::OnSeen() {}
void Behaviour::OnUnseen() {}
void Behaviour::OnBeforeCull() {}
void Behaviour::OnBeforeRender() {}
void Behaviour::OnAfterRender() {}
void Behaviour::OnWillRender(Camera&) {}
void Behaviour::OnOverlay() {}
void Behaviour::OnPaused(bool) {}
void Behaviour::OnFocus(bool) {}
void Behaviour::OnQuit() {}

// Which callbacks a class overrides is read from its table of virtual functions, so that a class costs nothing for
// those that it leaves alone and game code need not list them. Both g++ and clang lay out pointers to virtual member
// functions so on Linux: twice the slot's offset plus one on x86-64 and the like, a flag in the second word on ARM.
template <class Method> static const void* VirtualFunction(const Behaviour& of, Method method) {
    // On x86-64 a function 16 bytes into the table is stored here as 17, and taking one off below
    // gives 16 again.
    struct {
        uintptr_t pointer;
        ptrdiff_t adjustment;
    } parts;
    static_assert(sizeof(parts) == sizeof(method));
    std::memcpy(&parts, &method, sizeof(parts));
#if defined(__aarch64__) || defined(__arm__)
    uintptr_t offset = parts.pointer;
#else
    uintptr_t offset = parts.pointer - 1;
#endif
    // The pointer to the table is the first word of the Behaviour part, and its slots hold the
    // final overriders of the object's real class.
    const char* table;
    std::memcpy(&table, static_cast<const void*>(&of), sizeof(table));
    const void* function;
    std::memcpy(&function, table + offset, sizeof(function));
    return function;
}

// Needs a fully constructed component: while a base constructor runs, the table is still that of
// the base and overrides would be missed. Components that are no behaviours keep 0 bits but count
// as known too.
void Class::FindCallbacks(const Component& made) const {
    _callbacksKnown = true;
    const auto* behaviour = dynamic_cast<const Behaviour*>(&made);
    if (!behaviour) return;
    static const Behaviour plain;
    int index = 0;
    // The comma fold runs from left to right, so `index` is the method's place in the list. A
    // class that overrides just OnFrame and OnQuit gets bits 2 and 20, which is 0x100004.
    auto look = [&](auto... methods) {
        ((_callbacks |= static_cast<uint32_t>(VirtualFunction(*behaviour, methods) != VirtualFunction(plain, methods))
                        << index++),
         ...);
    };
    // The order must be that of `Callback`, since `Tell` shifts by the enum's value. A new
    // callback goes into both at the same place, and the bits have room for 32.
    look(&Behaviour::OnStarted, &Behaviour::OnPhysicsStep, &Behaviour::OnFrame, &Behaviour::OnLateFrame,
         &Behaviour::OnTriggerEnter, &Behaviour::OnTriggerStay, &Behaviour::OnTriggerExit, &Behaviour::OnCollisionEnter,
         &Behaviour::OnCollisionStay, &Behaviour::OnCollisionExit, &Behaviour::OnParticleHit, &Behaviour::OnSeen,
         &Behaviour::OnUnseen, &Behaviour::OnBeforeCull, &Behaviour::OnBeforeRender, &Behaviour::OnAfterRender,
         &Behaviour::OnWillRender, &Behaviour::OnOverlay, &Behaviour::OnPaused, &Behaviour::OnFocus,
         &Behaviour::OnQuit);
}

// ---- Tell

void Tell::LogError(const Component& component, const char* callback) {
    std::string where = fmt::format("{}.{}.{}", component.Owner().Path(), component.ClassName(), callback);
    try {
        // Throws the current exception again to sort it by type, so this may run only inside a
        // catch block; with no exception in hand, `throw;` ends the program.
        throw;
    } catch (const std::exception& error) {
        Log::Write(LogKind::Exception, Format("{}: {}", where, error.what()));
    } catch (...) {
        Log::Write(LogKind::Exception, Format("{}: unknown error", where));
    }
}

// For calls made outside `Each`: whatever is thrown stops here, and the caller learns of it by the
// result alone.
bool Tell::Guard(const Component& component, const char* callback, const std::function<void()>& call) {
    try {
        call();
        return true;
    } catch (...) {
        LogError(component, callback);
        return false;
    }
}

template <class Call> void Tell::Each(Object& object, Callback callback, const char* name, Call call) {
    if (!Hears(object, callback)) return;
    for (Component *component = object._first, *next; component; component = next) {
        // Read before the call, so that the walk does not depend on the component still being
        // linked after its callback.
        next = component->_next;
        // Both bits must be set. The second one also makes the cast to Behaviour below valid.
        if ((component->_state & (Component::On | Component::IsBehaviour)) != (Component::On | Component::IsBehaviour))
            continue;
        // The object's bits do not say which component listens. `Callbacks()` computes nothing, so
        // a class is passed over until `FindCallbacks` has run for it.
        if (!(component->_class->Callbacks() >> static_cast<int>(callback) & 1)) continue;
        // The try stands inside the loop, so that one failing component does not keep the callback
        // from those after it.
        try {
            call(static_cast<Behaviour&>(*component));
        } catch (...) {
            LogError(*component, name);
        }
    }
}

// One name makes all four parts: `Seen` gives `Tell::Seen`, `Callback::Seen`, the text "OnSeen"
// for the log and the call `who.OnSeen()`. The brackets around parameters and arguments let their
// commas pass as one macro argument.
#define ENGINE_TELL(callback, parameters, arguments)                                                                   \
    void Tell::callback parameters {                                                                                   \
        Each(object, Callback::callback, "On" #callback, [&](Behaviour& who) { who.On##callback arguments; });         \
    }
ENGINE_TELL(TriggerEnter, (Object & object, Collider& other), (other))
ENGINE_TELL(TriggerStay, (Object & object, Collider& other), (other))
ENGINE_TELL(TriggerExit, (Object & object, Collider& other), (other))
ENGINE_TELL(CollisionEnter, (Object & object, const Collision& collision), (collision))
ENGINE_TELL(CollisionStay, (Object & object, const Collision& collision), (collision))
ENGINE_TELL(CollisionExit, (Object & object, const Collision& collision), (collision))
ENGINE_TELL(ParticleHit, (Object & object, Object& other), (other))
ENGINE_TELL(Seen, (Object & object), ())
ENGINE_TELL(Unseen, (Object & object), ())
ENGINE_TELL(BeforeCull, (Object & object), ())
ENGINE_TELL(BeforeRender, (Object & object), ())
ENGINE_TELL(AfterRender, (Object & object), ())
ENGINE_TELL(WillRender, (Object & object, Camera& camera), (camera))
#undef ENGINE_TELL

void Tell::Overlay() {
    Life::ForAll(Callback::Overlay, Life::Orders(), "OnOverlay", [](Behaviour& who) { who.OnOverlay(); });
}
void Tell::Paused(bool paused) {
    Life::ForAll(Callback::Paused, Life::Orders(), "OnPaused", [paused](Behaviour& who) { who.OnPaused(paused); });
}
void Tell::Focus(bool focus) {
    Life::ForAll(Callback::Focus, Life::Orders(), "OnFocus", [focus](Behaviour& who) { who.OnFocus(focus); });
}
void Tell::Quit() {
    Life::ForAll(Callback::Quit, Life::Orders(), "OnQuit", [](Behaviour& who) { who.OnQuit(); });
}

} // namespace engine
