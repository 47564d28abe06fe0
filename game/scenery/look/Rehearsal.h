// Keeps a battle from stuttering when something shows for the first time. A graphics driver finishes a shader only when
// it first draws with it, which takes up to a tenth of a second; so while the level comes in, this reads the effects
// and draws everything that may show later, with no size. Then it switches its object off.
#pragma once

#include "engine/core/Behaviour.h"

class Rehearsal : public engine::Behaviour {
protected:
    void OnStarted() override { StartRoutine(Rehearse()); }

private:
    engine::Routine Rehearse();

    std::vector<String> _pools;     // whose templates are drawn
    std::vector<String> _templates; // further ones
};
