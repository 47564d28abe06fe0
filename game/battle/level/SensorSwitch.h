// Switches the level to the sensor view and back. Who stops watching has the usual view again.
#pragma once

#include "engine/core/Behaviour.h"

class SensorSwitch : public engine::Behaviour {
public:
    void Toggle() { SetSensorMode(!_on); }

protected:
    void OnDisabled() override { SetSensorMode(false); }

private:
    void SetSensorMode(bool on);

    bool _on = false;
};
