#include "game/ui/hangar/paint/CustomizationCtx.h"

namespace Keldrath {

COMPONENT(CategoriesCtx, FIELD(ColorCatBtn), FIELD(CamouflageBtn), FIELD(Cat3Btn), FIELD(Cat4Btn), FIELD(ColorCatImg),
          FIELD(CamouflageImg), FIELD(Cat3Img), FIELD(Cat4Img))
COMPONENT(CustomizationTypeCtx, FIELD(ColorButton), FIELD(DecalButton), FIELD(ColorsLine), FIELD(DecalsLine))
COMPONENT(PricePanelCtx, FIELD(ColorPriceItem), FIELD(SoftPriceItem), FIELD(ColorPriceText), FIELD(SoftPriceText))
COMPONENT(UiCustomizationMenu)

} // namespace Keldrath
