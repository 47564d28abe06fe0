#include "game/kit/layout/RectResizer.h"

void RectResizer::ResizeRectTo(engine::UiTransform& scalingRect, const engine::UiTransform& sizeToRect,
                               Vec2 mainCanvasSizeDelta, float mainCanvasLossyScale) {
    ResizeRectTo(scalingRect, sizeToRect, mainCanvasSizeDelta, mainCanvasLossyScale, 0);
}

void RectResizer::ResizeRectTo(engine::UiTransform& scalingRect, const engine::UiTransform& sizeToRect,
                               Vec2 mainCanvasSizeDelta, float mainCanvasLossyScale, float time) {
    _doSizeDelta.Finish();
    _doMove.Finish();
    scalingRect.SetPivot(sizeToRect.Pivot());
    scalingRect.SetAnchoredPosition({});
    scalingRect.SetSizeDelta(mainCanvasSizeDelta);
    if (mainCanvasLossyScale != 0) scalingRect.SetLocalScale(sizeToRect.WorldScale() / mainCanvasLossyScale);
    if (time > 0) {
        _doSizeDelta = engine::Tween::SizeDelta(&scalingRect, sizeToRect.Size(), time);
        _doMove = engine::Tween::Move(&scalingRect, sizeToRect.Position(), time);
    } else {
        scalingRect.SetSizeDelta(sizeToRect.Size());
        scalingRect.SetPosition(sizeToRect.Position());
    }
}
