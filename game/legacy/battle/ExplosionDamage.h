// A blast that sends the message "Damage", once, to every object with a hull in its reach. Shields listen to it;
// vessels are hurt by projectiles only.
#pragma once

#include "engine/core/Behaviour.h"

class ExplosionDamage : public engine::Behaviour {
public:
    int damage = 100;
    int ExplosionDistance = 100;

protected:
    void OnStarted() override;
};
