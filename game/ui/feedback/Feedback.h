// Sends what a player has written to the game server. Both forms use it.
#pragma once

#include "base/String.h"

namespace Feedback {
bool Send(const String& text, const String& email); // false when it cannot be: the game runs without a server
}
