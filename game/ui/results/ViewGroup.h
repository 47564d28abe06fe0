// The views of the result screen lie on top of each other, all active; those that are hidden are clear and take no
// input.
#pragma once

#include "engine/ui/canvas/CanvasGroup.h"

inline void ShowViewGroup(engine::CanvasGroup& group, bool shown) {
    group.SetAlpha(shown ? 1 : 0);
    group.SetBlocksHits(shown);
}
