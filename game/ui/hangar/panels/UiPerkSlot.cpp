#include "game/ui/hangar/panels/UiPerkSlot.h"

namespace Keldrath {

COMPONENT(UiPerkSlot, FIELD(_levelImage), FIELD(_levelValue), FIELD(_levelLabel), FIELD(_colorActiveText),
          FIELD(_colorActiveImage), FIELD(_colorDisactiveLabel), FIELD(_colorDisactiveValue),
          FIELD(_colorDisactiveImage))

void UiPerkSlot::SetView(bool active) {
    if (_levelValue) _levelValue->SetColour(active ? _colorActiveText : _colorDisactiveValue);
    if (_levelLabel) _levelLabel->SetColour(active ? _colorActiveText : _colorDisactiveLabel);
    if (_levelImage) _levelImage->SetColour(active ? _colorActiveImage : _colorDisactiveImage);
    SetUseView(true);
}
void UiPerkSlot::SetUseView(bool isUse) {
    if (_levelImage) _levelImage->SetEnabled(isUse);
    if (_levelValue) _levelValue->SetEnabled(isUse);
    if (_levelLabel) _levelLabel->SetEnabled(isUse);
}
void UiPerkSlot::SetLevelValueText(int level) {
    if (_levelValue) _levelValue->SetText(Format("{}", level));
}

} // namespace Keldrath
