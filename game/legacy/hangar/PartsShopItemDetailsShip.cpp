/*
 * Fills one shop row from a ship and an item: the best firepower with that item fitted decides
 * both the number shown and whether the row is usable. A result of zero or less counts as not
 * fitting, which swaps the figures for the refusal label and disables the button.
 */
#include "game/legacy/hangar/PartsShopItemDetailsShip.h"

#include "game/battle/player/PlayerShipSlots.h"
#include "game/core/Utilities.h"

COMPONENT(PartsShopItemDetailsShip, FIELD(_newDPS), FIELD(_cannotBeInstall), FIELD(_dpsIcon), FIELD(_shipIcon),
          FIELD(_button), FIELD(_lockedColor))

Colour PartsShopItemDetailsShip::CompareDPSForColor(int current, int fitted) {
    // From 120 now to 150 fitted gives green, from 150 to 120 gives red; equal values keep the
    // default colour.
    return current == fitted ? Colour() : current > fitted ? Colour(1, 0, 0) : Colour(0, 1, 0);
}

void PartsShopItemDetailsShip::LoadItem(const OwnedShip& ownedShip, const InventoryItemBase& item, bool isLocked) {
    int fitted = Utilities::CalculateBestFirepowerForItem(ownedShip.EquipmentList, item.Id);
    Colour comparison = CompareDPSForColor(Utilities::CalculateShipFirepower(ownedShip.EquipmentList), fitted);
    bool fits = fitted > 0;

    _newDPS->SetText(Format("{}", fitted));
    _newDPS->SetColour(fits ? comparison : Colour());
    _newDPS->Owner().SetActive(fits);
    _dpsIcon->SetColour(comparison);
    _dpsIcon->Owner().SetActive(fits);
    _cannotBeInstall->Owner().SetActive(!fits);
    _shipIcon->SetSprite(nullptr);
    _button->SetInteractable(fits && !isLocked);
    _button->Find<engine::Graphic>()->SetColour(isLocked ? _lockedColor : Colour());
}
