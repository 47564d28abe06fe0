// A group of scene objects and components that are switched on and off together.
#pragma once

#include "engine/core/Behaviour.h"

class StateView : public engine::Behaviour {
public:
    List<Ref<engine::Object>> gameObjects;   // set in the scene
    List<Ref<engine::Component>> components; // the same; those without a switch are left alone

    void On() { SetFlag(true); }
    void Off() { SetFlag(false); }
    void SetFlag(bool on);
};
