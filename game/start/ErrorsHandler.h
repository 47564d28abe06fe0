// Lifts the black curtain when an error comes while it covers the screen: whoever was to lift it may have failed.
#pragma once

#include "engine/core/Behaviour.h"

class ErrorsHandler : public engine::Behaviour {
protected:
    void OnCreated() override;
};
