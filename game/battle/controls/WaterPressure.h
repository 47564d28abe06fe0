// On a trigger volume of a level: pushes the vessels that this client drives away from the surface, or from the floor.
#pragma once

#include "engine/core/Behaviour.h"

class WaterPressure : public engine::Behaviour {
protected:
    void OnStarted() override;
    void OnTriggerStay(engine::Collider& other) override;

private:
    float _pressurePower = 300;
    float _pressurunderSeaLevelDistance = 100; // over which the push fades to nothing
    bool _forDown = false;                     // lies on the floor and pushes up
    Vec3 _force;                               // the last one, for the debug browser
    float _seaLevel = 0;
};
