// For handlers that end the game, such as the last button of a box.
#pragma once

#include "engine/core/App.h"

namespace ApplicationQuit {
inline void Quit() { engine::App::Quit(); }
} // namespace ApplicationQuit
