/*
 * Moves currentTime on by each frame's length until it reaches endTime, and rewrites the label
 * when the clock's second changes. _isPlaying records that a frame ran before the end, so the
 * event is raised once, on the first frame that finds the time over. It is cleared before the
 * event, so a handler may set a later endTime and start another run.
 */
#include "game/kit/widgets/UiTimerView.h"

#include "engine/core/Time.h"

namespace Keldrath {

COMPONENT(UiTimerView, FIELD(_timerTF), FIELD(timeFormat), EVENT(completeHandler, "complete"))

// "hh\:mm": each run of d, h, m or s gives that part of the span with at least as many digits; a backslash or quotes
// mark plain text.
static String WrittenSpan(TimeSpan span, std::string_view format) {
    std::string text;
    for (size_t i = 0; i < format.size(); i++) {
        char letter = format[i];
        size_t run = std::min(format.find_first_not_of(letter, i), format.size()) - i;
        int part = letter == 'd'   ? static_cast<int>(span.TotalDays())
                   : letter == 'h' ? span.Hours()
                   : letter == 'm' ? span.Minutes()
                                   : span.Seconds();
        if (letter == '\\' && i + 1 < format.size())
            text += format[++i];
        else if (letter == '\'') {
            // Without a closing quote the rest of the format is plain text.
            size_t end = std::min(format.find('\'', i + 1), format.size());
            text += format.substr(i + 1, end - i - 1);
            i = end;
        } else if (letter == 'd' || letter == 'h' || letter == 'm' || letter == 's') {
            // The frame that reaches the end can overshoot it and make the span negative; abs
            // keeps the minus signs out of the label.
            text += fmt::format("{:0{}}", std::abs(part), run);
            i += run - 1;
        } else
            text += letter;
    }
    return text;
}

void UiTimerView::OnFrame() {
    if (!isComplete()) {
        _isPlaying = true;
        currentTime = currentTime.AddTicks(
            static_cast<int64_t>(static_cast<double>(engine::Time::Delta) * TimeSpan::TicksPerSecond));
        // _second starts at -1, which no clock shows, so the first running frame always draws.
        if (currentTime.Second() == _second) return;
        _second = currentTime.Second();
        Redraw();
    } else if (std::exchange(_isPlaying, false))
        completeHandler();
}

void UiTimerView::Redraw() {
    TimeSpan left = endTime - currentTime;
    if (_timerTF) _timerTF->SetText(formatter ? formatter(left) : WrittenSpan(left, timeFormat));
}

} // namespace Keldrath
