/*
 * Sets the card's x on each frame to the curve's value, read at twice the time since enabling,
 * times the offset; y stays as it is.
 */
#include "game/kit/widgets/CurveCardMover.h"

COMPONENT(CurveCardMover, FIELD(_RectTransform, "rectTransform"), FIELD(_Curve, "curve"), FIELD(_Offset, "offset"),
          FIELD(_TimeScale, "timeScale"))

void CurveCardMover::OnFrame() {
    _RectTransform->SetAnchoredPosition({_Curve(2 * Lifetime()) * _Offset, _RectTransform->AnchoredPosition().y});
}
