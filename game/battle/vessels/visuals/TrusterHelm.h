// Works the manoeuvring thrusters beside it: those of one side push while the vessel turns on the spot. It goes by what
// the hull does, so that it shows on every client.
#pragma once

#include "base/Vec.h"
#include "engine/core/Behaviour.h"

class ShipTrusters;

class TrusterHelm : public engine::Behaviour {
protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    Ref<ShipTrusters> _thrusters;
    Vec3 _position, _ahead; // in the last frame
};
