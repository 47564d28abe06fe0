#include "game/battle/hud/controls/UIMovementButton.h"

#include "engine/ui/widgets/Image.h"

COMPONENT(UIMovementButton, FIELD(_ArrowImage), FIELD(_fillImage))

void UIMovementButton::SetValue(float value) {
    if (!_defaiultArrowColor) _defaiultArrowColor = _ArrowImage->Colour();
    _ArrowImage->SetColour(value > 0.1f ? Colour() : *_defaiultArrowColor);
    _fillImage->SetFill(value);
}
