// Switches the renderer on its object over after a while, or makes it blink. It disables itself when it is done.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class Renderer;
}

class ToggleRender : public engine::Behaviour {
public:
    float Duration = 3;
    bool State = true; // to begin with
    bool Repeat = false;
    int RepeatTime = 0; // switches; 0: without end

    void Activate();
    void ActivateRepeating();

protected:
    void OnEnabled() override;
    void OnDisabled() override { _timer.Stop(); }

private:
    bool CheckCount() { return _switchesLeft-- == 1; }

    Ref<engine::Renderer> _renderer;
    engine::Running _timer;
    int _switchesLeft = 0;
};
