// How much of a currency the player holds, against what is needed: both numbers and a bar.
#pragma once

#include "base/Container.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/tables/Definitions.h"

namespace Keldrath {

// Joins a price, which selects the currency, with a maximum to compare the player's amount
// against. SetData sets both, and the other setters change one and leave the other. The panel
// follows the money module from the moment it has a price until it loses it or is destroyed.
class UiStoragePanel : public engine::Behaviour {
public:
    void SetDefId(const String& priceId);
    void SetDef(const Ref<PriceDef>& price);
    void SetData(const Ref<PriceDef>& price, int maxAmount);
    void SetMaxAmount(int maxAmount);
    // Reads _priceDef without a test, so call it only once a price is set.
    void UpdateValues();

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDestroyed() override;

private:
    void Listen(bool on);

    String _defId = "", _separator = "";
    Ref<engine::Image> _moneyTypeIcon, _filler;
    Ref<engine::Text> _textField;
    Colour _curColor, _sepColor, _maxColor;
    Service<Definitions> _definitions;
    Service<MoneyModule> _moneyModule;
    Service<SpritesDatabase> _spritesDatabase;
    Ref<PriceDef> _priceDef;
    // Anything below 1 counts as not set.
    int _maxAmount = -1;
};

} // namespace Keldrath
