/*
 * Enables one of two labels by whether the current locale is Asian, on creation and after each
 * locale change.
 */
#include "game/legacy/widgets/UiChineseTextSwitcher.h"

namespace Keldrath {

COMPONENT(UiChineseTextSwitcher, FIELD(_defaultText), FIELD(_chinese))

void UiChineseTextSwitcher::OnCreated() {
    if (!_localization) return;
    _localization->OnChangeLocale.Subscribe(this, &UiChineseTextSwitcher::Apply);
    Apply();
}

void UiChineseTextSwitcher::Apply() {
    // Switches the component, not its object; either label may be absent.
    if (_defaultText) _defaultText->SetEnabled(!_localization->IsAsian());
    if (_chinese) _chinese->SetEnabled(_localization->IsAsian());
}

} // namespace Keldrath
