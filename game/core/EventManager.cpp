/*
 * Passes event names to a shared list of listeners, in the order in which they were added.
 * `Initialize` creates the list; before that `AddListener` logs an error, and removing or
 * triggering does nothing. Targets are held weakly, so a call to one that is gone has no effect,
 * though its entry stays in the list.
 */
#include "game/core/EventManager.h"

#include "base/Log.h"

#include <algorithm>

void EventCall::operator()(const String& eventName) const {
    if (Referable* target = _target.TryGet()) (target->*_method)(eventName);
}

bool EventCall::operator==(const EventCall& other) const {
    return _target.Identity() == other._target.Identity() && _method == other._method;
}

void EventManager::Initialize() { EventListeners.emplace(); }

void EventManager::AddListener(const EventCall& listener) {
    if (!EventListeners) return Log::Error("EventManager was not initialized");
    EventListeners->push_back(listener);
}

void EventManager::RemoveListener(const EventCall& listener) {
    if (!EventListeners) return;
    auto found = std::find(EventListeners->begin(), EventListeners->end(), listener);
    if (found != EventListeners->end()) EventListeners->erase(found);
}

void EventManager::TriggerEvent(const String& eventName) {
    // Goes by index and reads the size anew each time, because a listener that adds another may
    // move the vector's storage, which would invalidate iterators.
    for (size_t i = 0; EventListeners && i < EventListeners->size(); i++) {
        EventCall listener = (*EventListeners)[i]; // a copy: the listener may change the list
        listener(eventName);
    }
}
