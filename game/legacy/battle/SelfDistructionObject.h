// A drifting charge: creeps ahead, sends "Damage" to what it touches, and is gone.
#pragma once

#include "engine/core/Behaviour.h"

class SelfDistructionObject : public engine::Behaviour {
public:
    void Distruct() { Owner().Destroy(); }

protected:
    void OnFrame() override;
    void OnCollisionEnter(const engine::Collision& collision) override;
};
