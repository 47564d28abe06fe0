// Hides its object unless the game runs with --dev: for controls that grant or reset things.
#pragma once

#include "engine/core/Behaviour.h"

class DeveloperOnly : public engine::Behaviour {
protected:
    void OnCreated() override;
};
