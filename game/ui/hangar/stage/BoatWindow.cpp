/*
 * Measures the latest visible window against its root canvas and returns the result as shares of
 * that canvas.
 */
#include "game/ui/hangar/stage/BoatWindow.h"

#include "engine/ui/canvas/Canvas.h"
#include "engine/ui/layout/UiTransform.h"

COMPONENT(BoatWindow)

Rect BoatWindow::Shown() {
    Ref<engine::Canvas> canvas =
        _visible.empty() ? Ref<engine::Canvas>() : engine::Canvas::RootOf(_visible.back()->Owner());
    if (!canvas) return {0, 0, 1, 1};
    const engine::UiTransform& picture = canvas->Place();
    Rect all = picture.Rect(), free = engine::UiTransform::Of(*_visible.back()).BoundsIn(picture);
    // A canvas without a size would make the shares below divide by zero.
    if (all.width <= 0 || all.height <= 0) return {0, 0, 1, 1};
    // On a canvas 1000 wide that starts at 0, a window from 400 to 1000 gives x 0.4 and width 0.6.
    return {(free.x - all.x) / all.width, (free.y - all.y) / all.height, free.width / all.width,
            free.height / all.height};
}
