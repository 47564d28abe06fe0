// A marker that asks the navigation grid to block the cell on which it stands, for as long as it is enabled.
#pragma once

#include "engine/core/Behaviour.h"

struct Node;

class ChangePathNodeAccessability : public engine::Behaviour {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Node* _node = nullptr;
};
