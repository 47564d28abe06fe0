// The whale's death: after some shots, or when anything runs into it, it stops swimming and drifts up to the surface.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class Animator;
}

class WhaleAnimationsController : public engine::Behaviour {
public:
    int projectilesToDeath = 3;

    void Death();

protected:
    void OnCreated() override;
    void OnTriggerEnter(engine::Collider&) override { Death(); }
    void OnFrame() override;

private:
    void projectileCounter();

    Ref<engine::Animator> _animator; // has the bool "Dead"; set in the template, or none
    int _projectileCount = 0;
    bool _dead = false;
};
