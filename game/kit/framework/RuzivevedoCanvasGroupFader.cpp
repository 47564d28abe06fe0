/*
 * Takes the picture when the background is switched on while on a canvas, and drops it when the
 * fader heads for 0.
 */
#include "game/kit/framework/RuzivevedoCanvasGroupFader.h"

#include "engine/ui/canvas/Canvas.h"

COMPONENT(RuzivevedoCanvasGroupFader, BASE(TavrinLib::UI::CanvasGroupFader))

void RuzivevedoCanvasGroupFader::Capture(bool on) {
    if (!_capture) _capture = Find<engine::ScreenImage>(engine::Own, engine::AlsoInactive);
    if (!_capture) _capture = Owner().Add<engine::ScreenImage>();
    _capture->SetEnabled(on);
    if (on) _capture->Capture();
}

void RuzivevedoCanvasGroupFader::SetPopupBackgroundState(bool b) {
    Owner().SetActive(b);
    if (b && engine::Canvas::Of(Owner())) Capture(true);
}

void RuzivevedoCanvasGroupFader::OnFrame() {
    CanvasGroupFader::OnFrame();
    // Tests the target, not the current value, so the picture goes without waiting for the value
    // to get there.
    if (_targetAlpha == 0) Capture(false);
}
