/*
 * Moves a dialog's panel from an offset to its resting place whenever it is enabled, and sends any
 * element out of sight on request.
 */
#include "game/kit/framework/SlidingPanel.h"

using namespace engine;

namespace TavrinLib::UI {

void SlidingPanel::OnCreated() { _home = UiTransform::Of(*this).AnchoredPosition(); }

void SlidingPanel::OnEnabled() {
    UiTransform::Of(*this).SetAnchoredPosition(_home + _from);
    _coming.Kill();
    _coming = Tween::Anchored(this, _home, Seconds).RealTime();
}

void SlidingPanel::SlideOut(UiTransform& content, const Referable* owner, std::function<void()> done) {
    constexpr float OutOfSight = 850;
    // A panel closed while still coming in would otherwise have two tweens writing its position.
    if (auto panel = content.Find<SlidingPanel>()) panel->_coming.Kill();
    Tween::LocalY(content, OutOfSight, Seconds).RealTime().OnDone(owner, std::move(done));
}

COMPONENT(SlidingPanel, FIELD(_from))

} // namespace TavrinLib::UI
