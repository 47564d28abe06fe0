// Shows one of two objects.
#pragma once

#include "engine/core/Behaviour.h"

class ActiveStateSwapper : public engine::Behaviour {
public:
    void SwapToValue(bool value);

private:
    Ref<engine::Object> _off, _on;
};
