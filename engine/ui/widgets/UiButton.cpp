/*
 * Deactivates debug buttons at creation unless the device is in debug mode, and plays the click
 * sound unless a control is found that does not react.
 */
#include "engine/ui/widgets/UiButton.h"

#include "engine/platform/Device.h"
#include "engine/sound/Sound.h"
#include "engine/ui/widgets/Control.h"

COMPONENT(UiButton, FIELD(_isDebugButton), FIELD(_clickSound))

void UiButton::OnCreated() {
    if (_isDebugButton && !engine::Device::IsDebug) Owner().SetActive(false);
}

void UiButton::OnPointerClick(engine::PointerEvent&) {
    auto control = Find<engine::Control>();
    if (!_clickSound.IsNullOrEmpty() && (!control || control->Reacts())) engine::Sound::Play(_clickSound);
}
