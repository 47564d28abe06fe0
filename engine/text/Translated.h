// The engine speaks a few English words by itself: names of keys, and the windows of its local services. The game sets
// what puts them into the player's language.
#pragma once

#include "base/String.h"

namespace engine {

inline String (*Translate)(const String& english) = nullptr;
inline String Translated(const String& english) { return Translate ? Translate(english) : english; }

} // namespace engine
