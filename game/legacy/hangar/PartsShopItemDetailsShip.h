// A row of the older parts shop: what firepower one of the player's boats would have with the weapon on offer.
#pragma once

#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"

struct OwnedShip;

// What the older shop sold.
struct InventoryItemBase {
    String Id = ""; // of a weapon
};

class PartsShopItemDetailsShip : public engine::Behaviour {
public:
    void LoadItem(const OwnedShip& ownedShip, const InventoryItemBase& item, bool isLocked);

private:
    static Colour CompareDPSForColor(int current, int fitted);

    Ref<engine::Text> _newDPS, _cannotBeInstall;
    Ref<engine::Image> _dpsIcon, _shipIcon;
    Ref<engine::Button> _button;
    Colour _lockedColor{0.5f, 0.5f, 0.5f};
};
