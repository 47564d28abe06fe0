#include "game/kit/framework/CanvasGroupFader.h"

#include "engine/core/Time.h"
#include "engine/maths/Maths.h"

namespace TavrinLib::UI {

void CanvasGroupFader::SetActive(bool active) {
    _targetAlpha = active ? 1 : 0;
    if (!active || Owner().IsActive()) return;
    SetCurrentAlpha(0);
    SetPopupBackgroundState(true);
}

void CanvasGroupFader::SetActiveNow(bool active) {
    _targetAlpha = active ? 1 : 0;
    SetCurrentAlpha(_targetAlpha);
}

void CanvasGroupFader::SetPopupBackgroundState(bool b) { Owner().SetActive(b); }

void CanvasGroupFader::OnFrame() {
    float alpha = CurrentAlpha();
    if (alpha == _targetAlpha) {
        if (alpha == 0) SetPopupBackgroundState(false);
        return;
    }
    float passed = _useUnscaledDeltaTime ? engine::Time::RealDelta : engine::Time::Delta;
    SetCurrentAlpha(_smoothTime > 0 ? engine::MoveTowards(alpha, _targetAlpha, passed / _smoothTime) : _targetAlpha);
}

COMPONENT(CanvasGroupFader, FIELD(_canvasGroup), FIELD(_smoothTime), FIELD(_useUnscaledDeltaTime))

} // namespace TavrinLib::UI
