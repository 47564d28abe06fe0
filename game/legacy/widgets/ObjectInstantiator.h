// Keeps a copy of a template at its place in the world for as long as it is enabled.
#pragma once

#include "engine/core/Behaviour.h"

class ObjectInstantiator : public engine::Behaviour {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Ref<engine::Object> _prefab, _instansiatedObject;
};
