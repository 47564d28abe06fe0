/*
 * SetValue stores a target and wakes the component; OnFrame then eases the group's alpha towards
 * it and disables the component at either end. A target in between, such as 0.5, keeps it running.
 */
#include "game/battle/hud/frame/UIAlphaInterpolator.h"

#include "engine/maths/Maths.h"
#include "engine/maths/Smooth.h"
#include "engine/ui/canvas/CanvasGroup.h"

COMPONENT(UIAlphaInterpolator, FIELD(_value), FIELD(AutoDeactivateGameObject))

void UIAlphaInterpolator::OnCreated() { _canvas = Find<engine::CanvasGroup>(); }

void UIAlphaInterpolator::SetValue(float opacity) {
    _value = opacity;
    SetEnabled(true);
    // An inactive object gets no frames, so without this a group that has faded out could not fade
    // in again.
    if (AutoDeactivateGameObject && opacity > 0) Owner().SetActive(true);
}

void UIAlphaInterpolator::OnFrame() {
    using namespace engine;
    // `_valueRef` carries the speed of the fade from frame to frame, so a new target bends the
    // movement without a jerk.
    float alpha = Smooth(_canvas->Alpha(), _value, _valueRef, 0.3f, NoLimit, Time::RealDelta);
    _canvas->SetAlpha(alpha);
    // Easing creeps towards its end, so the last 0.05 is cut short.
    if (AutoDeactivateGameObject && alpha < 0.05f && Same(_value, 0)) {
        SetEnabled(false);
        Owner().SetActive(false);
    }
    if (Same(alpha, 1) && Same(_value, 1)) SetEnabled(false);
}
