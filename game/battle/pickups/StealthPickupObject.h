// A trigger that the first vessel of an allowed side collects, and the listeners that lie on the same object.
#pragma once

#include "engine/core/Behaviour.h"

class PlayerController;

class StealthPickupObject : public engine::Behaviour {
public:
    Event<const Ref<PlayerController>&> ObjectPickedUpByPlayer; // once

protected:
    void OnTriggerEnter(engine::Collider& other) override;

private:
    bool _masterTeamCanPick = true, _oppositeTeamCanPick = true; // sides 0 and 1
    bool _pickedUp = false;
};

// Base of those that act, while enabled, when the pickup on their object is collected.
class PickupListener : public engine::Behaviour {
protected:
    virtual void OnPickedUp(const Ref<PlayerController>& collector) = 0;
    void OnCreated() override;
};

// Reports the pickup to the server.
class TeamScoreAdder : public PickupListener {
protected:
    void OnPickedUp(const Ref<PlayerController>&) override;
};

class OnPickUpObjectDisabler : public PickupListener {
protected:
    void OnPickedUp(const Ref<PlayerController>&) override;

private:
    std::vector<Ref<engine::Object>> _disablingObjects;
};
