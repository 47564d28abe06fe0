/*
 * Each enabling puts the renderer into State and starts a timer. Its callback switches the
 * renderer and disables the component when the work is done, which in turn stops the timer.
 */
#include "game/legacy/battle/ToggleRender.h"

#include "engine/render/Renderer.h"

COMPONENT(ToggleRender, FIELD(Duration, "duration"), FIELD(State, "state"), FIELD(Repeat, "repeat"),
          FIELD(RepeatTime, "repeatTime"), HANDLER(Activate), HANDLER(ActivateRepeating))

void ToggleRender::OnEnabled() {
    _renderer = Find<engine::Renderer>();
    if (!_renderer) return SetEnabled(false);
    // With 3, the count runs 3, 2, 1 and ends at the third switch; 0 goes negative at once and so
    // misses the 1.
    _switchesLeft = std::abs(RepeatTime);
    _renderer->SetEnabled(State);
    _timer = CallLater(
        Duration, [this] { Repeat ? ActivateRepeating() : Activate(); }, Repeat ? Duration : 0);
}

void ToggleRender::Activate() {
    _renderer->SetEnabled(!State);
    SetEnabled(false);
}

void ToggleRender::ActivateRepeating() {
    _renderer->SetEnabled(State = !State);
    if (CheckCount()) SetEnabled(false);
}
