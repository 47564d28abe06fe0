// Ends what it owns when its object is destroyed. The local store closes its database so.
#pragma once

#include "engine/core/Behaviour.h"

class DisposableHandler : public engine::Behaviour {
public:
    std::function<void()> Content;

protected:
    void OnDestroyed() override {
        if (Content) Content();
    }
};
