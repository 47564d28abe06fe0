/*
 * Reads the screen's size at each call and drops any fraction of a pixel.
 */
#include "game/scenery/water/BufferComposer.h"

#include "engine/render/Screen.h"

COMPONENT(BufferComposer)

int BufferComposer::RTWidth() { return static_cast<int>(engine::Screen::Size().x); }
int BufferComposer::RTHeight() { return static_cast<int>(engine::Screen::Size().y); }
