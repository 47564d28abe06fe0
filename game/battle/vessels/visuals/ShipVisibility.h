// Knows whether any camera sees the model on its object, and tells the vessel when that changes.
#pragma once

#include "engine/core/Behaviour.h"

class ShipBase;

class ShipVisibility : public engine::Behaviour {
public:
    Ref<ShipBase> ReciverShip; // without one, the root object gets the message "SetVisible"
    bool isVisible = false;    // only for reading

protected:
    void OnSeen() override { Report(true); }
    void OnUnseen() override { Report(false); }

private:
    void Report(bool visible);
};
