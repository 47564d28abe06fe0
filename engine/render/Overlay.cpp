/*
 * Collects pictures and texts while `Tell::Overlay` runs and then draws them in one go onto the
 * screen's picture. `Picture` and `Label` only append pieces with the current `Depth`; what is
 * appended outside that call is cleared before the next drawing.
 */
#include "engine/render/Overlay.h"

#include "engine/core/Behaviour.h"
#include "engine/core/Frame.h"
#include "engine/render/Draw.h"
#include "engine/render/Screen.h"
#include "engine/render/UiPlanes.h"
#include "engine/text/TextDrawing.h"

namespace engine {

namespace {

struct OverlayPiece {
    int depth;
    Mesh2D mesh;
};
std::vector<OverlayPiece> overlayPieces;

// Turns a distance from the top into one from the bottom: with a screen 720 high, y 10 and height
// 20 give 690.
Rect FromBelow(Rect place) { return {place.x, Screen::Size().y - place.y - place.height, place.width, place.height}; }

void DrawOverlay() {
    overlayPieces.clear();
    Overlay::Depth = 0;
    Tell::Overlay();
    if (overlayPieces.empty() || !Screen::HasGraphics()) return;
    // Higher depths are drawn first and end up below. The stable sort keeps pieces of equal depth
    // in the order of their calls.
    std::stable_sort(overlayPieces.begin(), overlayPieces.end(),
                     [](const OverlayPiece& a, const OverlayPiece& b) { return a.depth > b.depth; });
    UiDrawing drawing;
    for (const OverlayPiece& piece : overlayPieces) drawing.Add(piece.mesh, Mat4());
    Draw::SetTarget(Screen::Picture());
    UiPlanes::DrawOverlay(drawing);
}
const Frame::Hook drawOverlay(Step::Overlay, &DrawOverlay);

} // namespace

void Overlay::Picture(Rect place, const Ref<Texture>& texture, Colour colour) {
    if (!texture) return;
    overlayPieces.push_back({Depth, {}});
    overlayPieces.back().mesh.texture = texture;
    overlayPieces.back().mesh.Quad(FromBelow(place), {0, 0, 1, 1}, colour);
}

void Overlay::Label(Rect place, const String& text, Colour colour) {
    if (text.IsNullOrEmpty()) return;
    Rect at = FromBelow(place);
    TextLayout layout;
    // Text grows with screens higher than 720, to 30 at 1440, but never falls below 15.
    layout.Read(text.View(), {.size = 15 * std::max(1.f, Screen::Size().y / 720)});
    layout.Place(at.Size(), {0, 1}, true, TextOverflow::show);
    overlayPieces.push_back({Depth, {}});
    DrawText(layout, {std::round(at.x), std::round(at.y)}, {.colour = colour, .shadow = {0, 0, 0, 160}},
             overlayPieces.back().mesh);
}

} // namespace engine
