// A ship in a package of the earlier premium shop, with what the package changes about it.
#pragma once

#include "game/legacy/premium/PremiumShopItem.h"

namespace engine {
class Sprite;
}
class ShipBase;

class PremiumPackShip {
public:
    const Ref<ShipBase>& ShipRef() const { return _shipRef; }
    const String& CustomizationId() const { return _defaultCustomization; }
    const Ref<engine::Sprite>& OverrideShipIcon() const { return _overrideShipIcon; }
    String OverrideName() const; // the key of a text; null when the ship keeps its name
    ItemTemplates GetOverrideEquipment() const { return _overrideEquipmentsList; }

    bool IsEquipmentOverriden() const { return !_overrideEquipmentsList.empty(); }
    bool IsCustomizationOverriden() const { return !_defaultCustomization.IsNullOrEmpty(); }
    bool IsIconOverriden() const { return !!_overrideShipIcon; }

    bool Validate() const; // other equipment must have as many items as the ship's own

private:
    Ref<ShipBase> _shipRef; // a template of "Ships/"
    String _defaultCustomization = "";
    ItemTemplates _overrideEquipmentsList;
    Ref<engine::Sprite> _overrideShipIcon;
    String _overrideName = "";
};
