/*
 * Adds the timed parts of the box's look: in reward templates the picture behind it comes on
 * shortly after UpdateView, and at the end it goes off once the panel has slid out, just before
 * the caller's done runs.
 */
#include "game/kit/framework/MessageBoxView.h"

#include "game/kit/framework/SlidingPanel.h"

namespace Keldrath {

void MessageBoxView::UpdateView() {
    GenericMessageBoxView::UpdateView();
    if (BasesMissionMessage && _capture) CallLater(0.1f, [this] { _capture->Owner().SetActive(true); });
}

void MessageBoxView::ShowPlayerId(const String& value, const String& version) {
    if (_version) _version->Owner().SetActive(!version.IsNullOrEmpty());
    if (_playerId) _playerId->Owner().SetActive(!value.IsNullOrEmpty());
    if (_version) _version->SetText(version);
    if (_playerId) _playerId->SetText(value);
}

void MessageBoxView::PlayHideAnim(std::function<void()> done) {
    // The picture's animation runs alongside the slide, but only the end of the slide leads on to
    // done.
    if (_captureAnim) _captureAnim->SetBool("Close", true);
    TavrinLib::UI::SlidingPanel::SlideOut(*_content, this, [this, done = std::move(done)] {
        if (_capture) _capture->Owner().SetActive(false);
        done();
    });
}

COMPONENT(MessageBoxView, BASE(TavrinLib::UI::GenericMessageBoxView), FIELD(_playerId), FIELD(_version),
          FIELD(_content), FIELD(_capture), FIELD(_captureAnim), FIELD(BasesMissionMessage))

} // namespace Keldrath
