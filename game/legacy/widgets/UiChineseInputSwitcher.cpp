/*
 * Activates the object of one of two fields by whether the current locale is Asian, on creation
 * and after each locale change.
 */
#include "game/legacy/widgets/UiChineseInputSwitcher.h"

namespace Keldrath {

COMPONENT(UiChineseInputSwitcher, FIELD(_defaultInput), FIELD(_asianInput))

void UiChineseInputSwitcher::OnCreated() {
    // Without the service both fields stay as the template has them.
    if (!_localization) return;
    _localization->OnChangeLocale.Subscribe(this, &UiChineseInputSwitcher::Apply);
    Apply();
}

void UiChineseInputSwitcher::Apply() {
    _defaultInput->Owner().SetActive(!_localization->IsAsian());
    _asianInput->Owner().SetActive(_localization->IsAsian());
}

} // namespace Keldrath
