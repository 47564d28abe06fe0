// Closing the window ends the game, unless it wants to ask first.
#pragma once

#include <functional>

namespace engine::windowEvents {

inline std::function<bool()> MayClose; // unset: yes

} // namespace engine::windowEvents
