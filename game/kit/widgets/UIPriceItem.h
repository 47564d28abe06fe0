// Shows a price: the currency's icon, the amount and, where there is a label, the currency's name.
#pragma once

#include "base/Container.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/widgets/ContentItem.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/services/texts/ILocalization.h"
#include "sharedlogic/layouts/Types.h"
#include "sharedlogic/tables/EconomyDefs.h"

namespace Keldrath {

class UIPriceItem : public ContentItem {
public:
    struct ColorMoneyType {
        MoneyType type = MoneyType::MoneyTypeIngame;
        Colour color;
    };

    void SetDef(const Ref<PriceDef>& price);
    // Something that is no price of the tables; the label is shown as it stands.
    void SetCustomizationPrice(const Ref<engine::Sprite>& icon, int amount, const String& priceLabel);
    void SetIconColor(Colour color);
    void SetActiveView(bool active); // shows or hides icon, amount and label

    const Ref<PriceDef>& GetDef() const { return _priceDef; }
    const String& GetPriceId() const { return _priceDef->Id; }

private:
    void Show(const Ref<engine::Sprite>& icon, int amount, Colour color, const String& label);

    Ref<engine::Image> _priceTypeIcon;
    Ref<engine::Text> _priceText, _priceLabel;
    List<ColorMoneyType> _colorsMoney; // of the amount; white for the others
    Service<SpritesDatabase> _spritesDatabase;
    Service<ILocalization> _localization;
    Ref<PriceDef> _priceDef;
};

} // namespace Keldrath
