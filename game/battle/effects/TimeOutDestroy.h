// Ends an effect after its time: it goes back to the pool of particles, or is destroyed.
#pragma once

#include "engine/core/Behaviour.h"

class TimeOutDestroy : public engine::Behaviour {
public:
    void SetDelayTime(float delayTime) { _delaytime = _delayTimeReal = delayTime; }
    float GetTimer() const { return _delaytime; }
    float GetProcent() const { return _delayTimeReal / _delaytime; } // 1 at first, 0 at the end
    void SetPooling(bool pooling) { _pooling = pooling; }

protected:
    void OnCreated() override { _delayTimeReal = _delaytime; }
    void OnEnabled() override { _delayTimeReal = _delaytime; }
    void OnFrame() override;

private:
    bool _pooling = true;
    float _delaytime = 0, _delayTimeReal = 0;
};
