// Runs services that are no components: they hear each frame through `OnUpdate` and start their routines here.
#pragma once

#include "engine/core/Behaviour.h"

// Calls its subscribers in order. One that throws is logged, and the others still run.
class UpdateEvent {
public:
    template <class Owner, class Class>
    requires std::derived_from<Owner, Class>
    void Subscribe(Owner* owner, void (Class::*method)()) const {
        Subscribe(static_cast<const Referable*>(owner), [owner, method] { (owner->*method)(); });
    }
    void Subscribe(const Referable* owner, std::function<void()> call) const;
    void Unsubscribe(const Referable* owner) const { _event.Unsubscribe(owner); }
    void operator()() const { _event(); }

private:
    Event<> _event;
};

class IUpdateProvider {
public:
    virtual ~IUpdateProvider() = default;
    UpdateEvent OnUpdate;
};

class UpdateProvider : public engine::Behaviour, public IUpdateProvider {
protected:
    void OnFrame() override { OnUpdate(); }
};
