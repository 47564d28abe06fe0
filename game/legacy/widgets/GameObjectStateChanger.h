// Switches objects on and off by tag, from authored calls.
#pragma once

#include "engine/core/Behaviour.h"

class GameObjectStateChanger : public engine::Behaviour {
public:
    void EnableGameObjectsById(const String& id) { ChangeGameObjectsStatusByIndex(id, true); }
    void DisableGameObjectsById(const String& id) { ChangeGameObjectsStatusByIndex(id, false); }

private:
    void ChangeGameObjectsStatusByIndex(const String& id, bool active);
};
