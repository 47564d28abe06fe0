// Makes a trap of the pickup beside it: it blows up whoever takes it, loudly.
#pragma once

#include "game/battle/pickups/StealthPickupObject.h"

class DamageOnCollision : public PickupListener {
protected:
    void OnPickedUp(const Ref<PlayerController>& victim) override;

private:
    float _damage = 100000;
    String _explosionSfx = ""; // in the pool of particles
};
