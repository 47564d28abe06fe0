// Draws what the canvases handed over, in the order of their layers. Only for this folder.
#pragma once

#include "engine/render/UiDrawing.h"
#include "engine/render/View.h"

namespace engine {

class Camera;

class UiPlanes {
public:
    static void DrawFor(Camera& camera, const View& view); // canvases in the world that it sees
    static void DrawOverlays();                            // above all cameras, into the player's picture
    static void DrawOverlay(UiDrawing& drawing);           // one of them

private:
    friend class UiDrawing;
    static void Draw(UiDrawing& drawing, View view);
};

} // namespace engine
