// What the game server gave this run of the game.
#pragma once

#include "base/Bytes.h"

namespace Keldrath::SessionContext {
inline Bytes Token = nullptr; // from the answer to the first request; the chat logs in with it. A secret: never log it
}
