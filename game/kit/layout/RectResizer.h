// Lays one rectangle over another one, wherever both are: first it spans the whole canvas, then it closes onto its
// target, at once or over some seconds. The tutorial's mask shows with it what to press.
#pragma once

#include "engine/motion/Tween.h"
#include "engine/ui/layout/UiTransform.h"

class RectResizer {
public:
    // The canvas' size, and the scale of its units in the world (`WorldScale().x`).
    static void ResizeRectTo(engine::UiTransform& scalingRect, const engine::UiTransform& sizeToRect,
                             Vec2 mainCanvasSizeDelta, float mainCanvasLossyScale);
    static void ResizeRectTo(engine::UiTransform& scalingRect, const engine::UiTransform& sizeToRect,
                             Vec2 mainCanvasSizeDelta, float mainCanvasLossyScale, float time);

private:
    static inline engine::Tween _doSizeDelta, _doMove; // the last ones; the next call finishes them first
};
