// Marks the object of a level under which power-ups would appear. No mode has any.
#pragma once

#include "engine/core/Behaviour.h"

class ZYV_PowerupSpawner : public engine::Behaviour {
public:
    static inline Ref<ZYV_PowerupSpawner> instance;

protected:
    void OnCreated() override { instance = this; }
};
