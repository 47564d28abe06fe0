/*
 * Puts a rectangle over the whole canvas and then brings it to a target's size and position,
 * through two tweens or directly when the time is zero.
 */
#include "game/kit/layout/RectResizer.h"

void RectResizer::ResizeRectTo(engine::UiTransform& scalingRect, const engine::UiTransform& sizeToRect,
                               Vec2 mainCanvasSizeDelta, float mainCanvasLossyScale) {
    ResizeRectTo(scalingRect, sizeToRect, mainCanvasSizeDelta, mainCanvasLossyScale, 0);
}

void RectResizer::ResizeRectTo(engine::UiTransform& scalingRect, const engine::UiTransform& sizeToRect,
                               Vec2 mainCanvasSizeDelta, float mainCanvasLossyScale, float time) {
    // The tweens are shared by all calls, so one still running is finished before the rectangle is
    // set up anew.
    _doSizeDelta.Finish();
    _doMove.Finish();
    // With the same pivot, both positions mean the same point of their rectangles.
    scalingRect.SetPivot(sizeToRect.Pivot());
    scalingRect.SetSizeDelta(mainCanvasSizeDelta);
    // A target's world scale of 2 on a canvas of scale 0.5 gives a local scale of 4; a canvas
    // scale of zero would divide by zero.
    if (mainCanvasLossyScale != 0) scalingRect.SetLocalScale(sizeToRect.WorldScale() / mainCanvasLossyScale);
    // Around the canvas's middle, wherever the pivot is: it begins with everything.
    scalingRect.SetAnchoredPosition((sizeToRect.Pivot() - Vec2(0.5f)) * mainCanvasSizeDelta *
                                    scalingRect.LocalScale().XY());
    if (time > 0) {
        _doSizeDelta = engine::Tween::SizeDelta(&scalingRect, sizeToRect.Size(), time);
        _doMove = engine::Tween::Move(&scalingRect, sizeToRect.Position(), time);
    } else {
        scalingRect.SetSizeDelta(sizeToRect.Size());
        scalingRect.SetPosition(sizeToRect.Position());
    }
}
