// The first menu's request for a rating: once a battle has earned one, and only when the premium shop has no one-time
// offer to show in its place. Today the hangar asks by `RateGameScreen`, after rules of its own; the flag that this one
// reads is still kept.
#pragma once

#include "engine/core/Behaviour.h"

class UIBehaviour : public engine::Behaviour {
protected:
    void OnStarted() override;
};
