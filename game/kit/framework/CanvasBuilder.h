// Makes the canvases of the screen manager from a description, where it has no template for them.
#pragma once

#include "engine/ui/canvas/CanvasScaler.h"

namespace TavrinLib::UI {

struct CanvasSetup {
    engine::CanvasKind RenderMode = engine::CanvasKind::overlay;
    bool PixelPerfect = false;
    int SortOrder = 100;
    int TargetDisplay = 0;
    int AdditionalCanvasShaderChannels = 0;
    engine::ScaleMode ScaleMode = engine::ScaleMode::screen;
    Vec2 ReferenceResolution{1920, 1080};
    float MatchWidthOrHeight = 1; // the height
    float ReferencePixelsPerUnit = 100;
    bool IgnoreReversedGraphics = true;
    int BlockingObjects = 0;
};

namespace CanvasBuilder {
Ref<engine::Canvas> CreateCanvas(const CanvasSetup& setup);
}

} // namespace TavrinLib::UI
