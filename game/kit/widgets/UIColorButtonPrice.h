// A coloured button that says what it costs.
#pragma once

#include "game/kit/widgets/UIColorButton.h"
#include "game/kit/widgets/UIPriceItem.h"

namespace Keldrath {

class UIColorButtonPrice : public UIColorButton {
public:
    struct ButtonColorPrice {
        ButtonColor colorName = ButtonColor::Red;
        Colour color1;
    };
    List<ButtonColorPrice> buttonColorPrice; // what lies behind the price, by the button's colour

    void SetPrice(const Ref<PriceDef>& price);
    void SetPrice(MoneyType type, int amount);
    const Ref<UIPriceItem>& PriceItem() const { return _price; }

protected:
    void UpdateColor() override;

private:
    Ref<engine::Image> _backPrice;
    Ref<UIPriceItem> _price;
};

} // namespace Keldrath
