// Makes a trap of the pickup beside it: it blows up whoever takes it, loudly.
#pragma once

#include "engine/core/Behaviour.h"

class PlayerController;

class DamageOnCollision : public engine::Behaviour {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Spring(const Ref<PlayerController>& victim);

    float _damage = 100000;
    String _explosionSfx = ""; // in the pool of particles
};
