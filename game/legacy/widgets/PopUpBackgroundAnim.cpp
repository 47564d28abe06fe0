/*
 * Turns the fader's alpha into the strength of a blur on the root canvas's camera. An alpha set
 * before the blur exists is kept in `_currentValue` and applied at the start.
 */
#include "game/legacy/widgets/PopUpBackgroundAnim.h"

#include "engine/render/Camera.h"
#include "engine/ui/canvas/Canvas.h"

void PopUpBackgroundAnim::OnStarted() {
    Ref<engine::Canvas> canvas = engine::Canvas::RootOf(Owner());
    engine::Camera* camera = canvas ? canvas->Camera() : nullptr;
    if (!camera) return;
    // A blur already on the camera is reused rather than doubled.
    _blur = camera->Find<engine::CameraBlur>();
    if (!_blur) _blur = camera->Owner().Add<engine::CameraBlur>();
    _blur->SetEnabled(Owner().IsActive());
    SetCurrentAlpha(_currentValue);
}

void PopUpBackgroundAnim::SetPopupBackgroundState(bool b) {
    CanvasGroupFader::SetPopupBackgroundState(b);
    if (_blur) _blur->SetEnabled(b);
}

void PopUpBackgroundAnim::SetCurrentAlpha(float alpha) {
    _currentValue = alpha;
    if (!_blur) return;
    // With a coefficient of 4, alpha 0.5 gives size 4 in one pass, and alpha 1 gives size 4 in
    // two.
    bool strong = alpha > 0.5f; // two light passes look like one of double the reach
    _blur->size = (strong ? 1 : 2) * _blurCoeff * alpha;
    _blur->iterations = strong ? 2 : 1;
}

COMPONENT(PopUpBackgroundAnim, BASE(TavrinLib::UI::CanvasGroupFader), FIELD(_blurCoeff))
