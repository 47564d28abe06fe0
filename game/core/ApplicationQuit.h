#pragma once

#include "engine/core/App.h"

namespace ApplicationQuit {
inline void Quit() { engine::App::Quit(); }
} // namespace ApplicationQuit
