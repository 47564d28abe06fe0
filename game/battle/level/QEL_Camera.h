// On a level's camera: in the sensor view it shows a plain colour in place of the sky.
#pragma once

#include "engine/core/Behaviour.h"

class QEL_Camera : public engine::Behaviour {
public:
    static inline Ref<QEL_Camera> instance;

    bool SensorMode() const { return _sensorMode; }
    void SetSensorMode(bool on);

protected:
    void OnCreated() override { instance = this; }

private:
    bool _sensorMode = false;
};
