// The tutorials' event bus. Any code says by name that something happened, such as "TargetLocked"; the running tutorial
// listens. Until a tutorial has called `Initialize`, events go nowhere.
#pragma once

#include "base/Ref.h"
#include "base/String.h"

#include <optional>
#include <vector>

// A method of a listener. Two are equal when they name the same method of the same object.
class EventCall {
public:
    template <class Target> EventCall(Target* target, void (Target::*method)(const String&))
        : _target(target), _method(static_cast<Method>(method)) {}

    void operator()(const String& eventName) const; // nothing once the target is gone
    bool operator==(const EventCall& other) const;

private:
    using Method = void (Referable::*)(const String&);

    WeakRef<Referable> _target;
    Method _method;
};

class EventManager {
public:
    static void Initialize(); // drops all earlier listeners
    static void AddListener(const EventCall& listener);
    static void RemoveListener(const EventCall& listener); // the first that is equal
    static void TriggerEvent(const String& eventName);     // also reaches listeners that are added meanwhile

private:
    static inline std::optional<std::vector<EventCall>> EventListeners;
};
