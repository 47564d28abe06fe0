// Turns the propellers of the model on its object.
#pragma once

#include "engine/core/Behaviour.h"

class PropellerTurn : public engine::Behaviour {
public:
    float speed = 40; // degrees a second

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    std::vector<Ref<engine::Transform>> _propellers;
};
