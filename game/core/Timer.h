// Calls back once after some seconds of game time, also for code that is no component. A timer that was disposed never
// calls back. New<Utk::Timer>(3) starts at once and keeps itself until it is over.
#pragma once

#include "base/Ref.h"
#include "base/String.h"

#include <functional>

namespace Utk {

class Timer : public Referable {
public:
    explicit Timer(float seconds, const String& groupId = "", bool autoStart = true);

    void OnComplete(std::function<void()> callback) { completeHandler = std::move(callback); }
    void Start(); // one that waits
    void Dispose();

    std::function<void()> completeHandler;

private:
    friend class TimerGroup;
    void Advance(float seconds);

    float _left;
    String _groupId;
    bool _isOver = false, _isRunning = false;
};

} // namespace Utk
