/*
 * Stores the new state before passing it on, so a receiver that reads isVisible finds it current.
 */
#include "game/battle/vessels/visuals/ShipVisibility.h"

#include "game/battle/vessels/ShipBase.h"

COMPONENT(ShipVisibility, FIELD(ReciverShip, "reciverShip"))

void ShipVisibility::Report(bool visible) {
    isVisible = visible;
    if (ReciverShip)
        ReciverShip->SetVisible(visible);
    else
        Place().Root().Owner().Send("SetVisible", visible);
}
