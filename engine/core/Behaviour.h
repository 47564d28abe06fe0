// Base of game components. Override only the callbacks that you need: those that a class leaves alone cost nothing.
// An exception ends that callback only, is logged with the object's path, and the component runs again next frame.
#pragma once

#include "engine/core/Transform.h"

namespace engine {

class Camera;
class Collider;
struct Collision;

class Behaviour : public Switchable {
public:
    Behaviour() { _state |= IsBehaviour; }

protected:
    // Also OnCreated (once, when first active), OnEnabled, OnDisabled, OnDestroyed.
    virtual void OnStarted();     // once, enabled, before its first physics step, OnFrame or OnLateFrame
    virtual void OnPhysicsStep(); // 60 times a second of game time
    virtual void OnFrame();
    virtual void OnLateFrame();

    virtual void OnTriggerEnter(Collider& other);
    virtual void OnTriggerStay(Collider& other);
    virtual void OnTriggerExit(Collider& other);
    virtual void OnCollisionEnter(const Collision& collision);
    virtual void OnCollisionStay(const Collision& collision);
    virtual void OnCollisionExit(const Collision& collision);
    virtual void OnParticleHit(Object& other); // a particle of this system, or one that hit this collider

    virtual void OnSeen(); // a renderer of the object came into some camera's view
    virtual void OnUnseen();
    virtual void OnBeforeCull(); // these three on a camera's object
    virtual void OnBeforeRender();
    virtual void OnAfterRender();
    virtual void OnWillRender(Camera& camera); // before a camera draws this object
    virtual void OnOverlay();                  // once a frame, above all canvases

    virtual void OnPaused(bool paused); // the window was minimised or restored; the loop goes on
    virtual void OnFocus(bool focus);
    virtual void OnQuit();

private:
    friend class Class;
    friend class Life;
    friend class Tell;
};

enum class Callback : uint8_t {
    Started,
    PhysicsStep,
    Frame,
    LateFrame,
    TriggerEnter,
    TriggerStay,
    TriggerExit,
    CollisionEnter,
    CollisionStay,
    CollisionExit,
    ParticleHit,
    Seen,
    Unseen,
    BeforeCull,
    BeforeRender,
    AfterRender,
    WillRender,
    Overlay,
    Paused,
    Focus,
    Quit,
};

// How the engine's own folders raise callbacks: on every enabled behaviour of the object that overrides it, in order,
// exceptions logged. `Hears` is a quick test beforehand.
class Tell {
public:
    static bool Hears(const Object& object, Callback callback) {
        return object._hears >> static_cast<int>(callback) & 1;
    }

    static void TriggerEnter(Object& object, Collider& other);
    static void TriggerStay(Object& object, Collider& other);
    static void TriggerExit(Object& object, Collider& other);
    static void CollisionEnter(Object& object, const Collision& collision);
    static void CollisionStay(Object& object, const Collision& collision);
    static void CollisionExit(Object& object, const Collision& collision);
    static void ParticleHit(Object& object, Object& other);
    static void Seen(Object& object);
    static void Unseen(Object& object);
    static void BeforeCull(Object& object);
    static void BeforeRender(Object& object);
    static void AfterRender(Object& object);
    static void WillRender(Object& object, Camera& camera);

    // On all enabled behaviours, in the order of their enabling.
    static void Overlay();
    static void Paused(bool paused);
    static void Focus(bool focus);
    static void Quit();

    // Runs a call as a callback: an exception is logged with the component's path. False when there was one.
    static bool Guard(const Component& component, const char* callback, const std::function<void()>& call);
    static void LogError(const Component& component, const char* callback); // the exception being handled

private:
    template <class Call> static void Each(Object& object, Callback callback, const char* name, Call call);
};

} // namespace engine
