// The number that the owner's fleet gives this boat; -1 for a bot's.
#pragma once

#include "engine/core/Component.h"

class ShipId : public engine::Component {
public:
    int GetShipID() const { return _shipID; }
    void SetShipID(int newID) { _shipID = newID; }

private:
    int _shipID = -1;
};
