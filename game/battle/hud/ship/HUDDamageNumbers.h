// Lets the damage that the local player deals rise as numbers from where it struck.
#pragma once

#include "game/battle/hud/HudParts.h"

class DamageBase;

class HUDDamageNumbers : public engine::Behaviour {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnShipDamage(const Ref<PlayerController>& receiver, const DamageBase& damage);

    Ref<engine::Object> _floatingTextHolderPrefab; // of the pool "UI"
};
