// Effects of manoeuvring thrusters at mount points on a hull. They are made on request and rest until code switches a
// holder on.
#pragma once

#include "engine/core/Object.h"

ENUM_HERE(TrusterMovement, LEFT, RIGHT, UP, DOWN, ALWAYS)

// One thruster's effect. Its light is for the best quality only.
class ShipTruster : public engine::Component {
protected:
    void OnCreated() override;
};

class ShipTrusterHolder {
public:
    Ref<engine::Transform> trusterTransform; // the mount point
    TrusterMovement trusterMovementType = TrusterMovement::ALWAYS;

    void SetTruster(Ref<ShipTruster> truster) { _instancedTruster = std::move(truster); }
    bool Active() const { return _active; }
    void SetActive(bool active);

private:
    Ref<ShipTruster> _instancedTruster;
    bool _active = true;
};

class ShipTrusters : public engine::Component {
public:
    void InstanceTrusters();
    void UpdateTrusters(float straif, float up); // whatever the helm does, they all rest
    void ResetTrusters() { UpdateTrusters(0, 0); }
    std::vector<ShipTrusterHolder>& Holders() { return _trusterHolders; }

private:
    Ref<ShipTruster> _trusterReference; // set in the template
    std::vector<ShipTrusterHolder> _trusterHolders;
};
