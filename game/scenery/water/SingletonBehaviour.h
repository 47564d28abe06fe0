// Base of components of which the loaded scenes hold one at most, reached through `T::Instance`. Unlike a
// SceneSingleton it is never made on demand, and a second one is an error.
#pragma once

#include "engine/core/Behaviour.h"

template <class T> class SingletonBehaviour : public engine::Behaviour {
public:
    static inline Ref<T> Instance; // or none

protected:
    void OnCreated() override { Register(); }
    void OnEnabled() override { Register(); }
    void OnDestroyed() override { Unregister(); }
    void Unregister() { Instance = {}; }

private:
    void Register() {
        T* self = static_cast<T*>(this);
        if (Instance && Instance.Get() != self)
            throw Error(
                fmt::format("Attempted to register second singleton instance of type {}", Instance->ClassName()));
        Instance = self;
    }
};
