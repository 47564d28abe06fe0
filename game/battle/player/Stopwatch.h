// Adds up the real time for which it runs.
#pragma once

#include "engine/core/Time.h"

class Stopwatch {
public:
    void Run(bool on) {
        _seconds = TotalSeconds();
        _since = engine::Time::Real;
        _running = on;
    }
    float TotalSeconds() const { return _seconds + (_running ? engine::Time::Real - _since : 0); }

private:
    float _seconds = 0, _since = 0;
    bool _running = false;
};
