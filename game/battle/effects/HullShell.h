// Gives the mesh renderer on its object the shape of the vessel that it was put on, for a glow around the hull. It
// hides with the vessel's model.
#pragma once

#include "engine/core/Behaviour.h"

class ShipBase;

class HullShell : public engine::Behaviour {
protected:
    void OnEnabled() override { _ship = nullptr; }
    void OnLateFrame() override;

private:
    Ref<ShipBase> _ship;
    float _since = 0;
};
