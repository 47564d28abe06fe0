// Plays an effect where the pickup on its object was collected.
#pragma once

#include "game/battle/pickups/StealthPickupObject.h"

class PickupEffect : public PickupListener {
protected:
    void OnPickedUp(const Ref<PlayerController>& collector) override;

private:
    String _effect = ""; // in the pool "Particles"
};
