// Keeps the camera on its object from passing pointer events to what it sees.
#pragma once

#include "engine/core/Behaviour.h"

class EventMaskSetter : public engine::Behaviour {
protected:
    void OnStarted() override;
};
