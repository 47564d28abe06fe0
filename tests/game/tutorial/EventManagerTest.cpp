/*
 * Checks that the event bus calls a listener once for each registration, that a removal takes back
 * just one of two equal registrations, and that a second Initialize drops what is left.
 */
#include "game/core/EventManager.h"

#include <gmock/gmock.h>

namespace {

struct BusListener : Referable {
    std::vector<std::string> heard;
    void Hear(const String& name) { heard.push_back(name.Std()); }
    // Removes itself while the bus is still calling listeners, which must not disturb the others.
    void Leave(const String&) { EventManager::RemoveListener({this, &BusListener::Leave}); }
};

TEST(EventManager, ListenersComeAndGoOneRegistrationAtATime) {
    auto listener = New<BusListener>();
    EventCall hear(&*listener, &BusListener::Hear);
    EventManager::Initialize();
    EventManager::AddListener(hear);
    EventManager::AddListener(hear);
    EventManager::AddListener({&*listener, &BusListener::Leave});
    EventManager::TriggerEvent("twice");
    EventManager::RemoveListener(hear);
    EventManager::TriggerEvent("once");
    EventManager::Initialize();
    EventManager::TriggerEvent("never");
    EXPECT_THAT(listener->heard, testing::ElementsAre("twice", "twice", "once"));
}

} // namespace
