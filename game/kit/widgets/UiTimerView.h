// Counts down on a label. Set `currentTime` to the server's time and `endTime`, and it runs by itself; a timer that is
// over when shown writes nothing and completes nothing, so ask `isComplete` first.
#pragma once

#include "base/DateTime.h"
#include "engine/ui/widgets/Text.h"

#include <functional>

namespace Keldrath {

class UiTimerView : public engine::Behaviour {
public:
    Event<> completeHandler; // once a run
    DateTime endTime, startTime, currentTime;
    std::function<String(TimeSpan)> formatter; // writes the time left; without one `timeFormat` does
    String timeFormat = "d\\d\\ hh\\:mm\\:ss"; // days, hours, minutes, seconds; a backslash before plain characters

    bool isComplete() const { return currentTime >= endTime; }

protected:
    void OnFrame() override;

private:
    void Redraw();

    Ref<engine::Text> _timerTF;
    bool _isPlaying = false;
    int _second = -1; // of `currentTime` when last drawn
};

} // namespace Keldrath
