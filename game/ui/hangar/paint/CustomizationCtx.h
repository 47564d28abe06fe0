// Groups of controls on the paint screen, which UiCustomizationController works with.
#pragma once

#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Image.h"
#include "game/kit/widgets/UIPriceItem.h"

namespace Keldrath {

class CategoriesCtx : public engine::Component { // the kinds of paint
public:
    Ref<engine::Button> ColorCatBtn, CamouflageBtn, Cat3Btn, Cat4Btn;
    Ref<engine::Image> ColorCatImg, CamouflageImg, Cat3Img, Cat4Img;
};

class CustomizationTypeCtx : public engine::Component { // the two tabs
public:
    Ref<engine::Button> ColorButton, DecalButton;
    Ref<engine::Image> ColorsLine, DecalsLine;
};

class PricePanelCtx : public engine::Component { // units of paint, and money
public:
    Ref<UIPriceItem> ColorPriceItem, SoftPriceItem;
    Ref<engine::Text> ColorPriceText, SoftPriceText;
};

class UiCustomizationMenu : public engine::Component {}; // marks the panel with tabs and grid

} // namespace Keldrath
