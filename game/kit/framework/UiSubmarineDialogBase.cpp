/*
 * Takes a dialog from its opening sound to its removal. The close button and the back key both
 * lead to HideAnim, which slides the panel out and closes the dialog in the callback.
 */
#include "game/kit/framework/UiSubmarineDialogBase.h"

#include "engine/sound/Sound.h"
#include "engine/ui/canvas/PressGuard.h"
#include "game/kit/framework/SlidingPanel.h"

using namespace engine;

namespace Keldrath {

void UiSubmarineDialogBase::OnEnabled() {
    if (!_enableSound.IsNullOrEmpty()) StartRoutine(PlaySound());
}

// A dialog that was shown and hidden within one frame stays silent.
Routine UiSubmarineDialogBase::PlaySound() {
    co_await EndOfFrame();
    Sound::Play(_enableSound);
}

void UiSubmarineDialogBase::OnStarted() {
    if (_capture) _capture->Owner().SetActive(true);
}

bool UiSubmarineDialogBase::OnBackKey() {
    HideAnim();
    return true;
}

void UiSubmarineDialogBase::HideAnim() {
    // A second press during the slide ends here, so OnClose is raised once per closing.
    if (std::exchange(_closing, true)) return;
    PressGuard::ScreenLeft();
    PlayHideAnim(Bound(this, [this] {
        // Listeners are told before the screen manager closes the dialog, and Closing() is still
        // true for them.
        OnClose();
        Gui->Close(*this);
        _closing = false;
    }));
}

void UiSubmarineDialogBase::PlayHideAnim(std::function<void()> done) {
    // Without an animator or a panel the dialog closes at once, within the same call.
    if (!_captureAnim || !_content) return done();
    _captureAnim->SetBool("Close", true);
    TavrinLib::UI::SlidingPanel::SlideOut(*_content, this, [this, done = std::move(done)] {
        if (_capture) _capture->Owner().SetActive(false);
        done();
    });
}

COMPONENT(UiSubmarineDialogBase, BASE(SelfHidingScreen), FIELD(_enableSound), FIELD(_capture), FIELD(_captureAnim),
          FIELD(_content), HANDLER(HideAnim), HANDLER(OnCloseClick))

} // namespace Keldrath
