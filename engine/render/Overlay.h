// Pictures and texts above all canvases, from `OnOverlay` only. Rectangles are pixels of `Screen::Size()`, counted from
// the top left.
#pragma once

#include "engine/render/Texture.h"

namespace engine {

struct Overlay {
    static inline int Depth = 0; // what is drawn with a lower one lies on top

    static void Picture(Rect place, const Ref<Texture>& texture, Colour colour = {});
    static void Label(Rect place, const String& text, Colour colour = {});
};

} // namespace engine
