// Many things fail when the disk is full or the player's folder read-only. Whoever has to report such a failure asks
// here first, so that the player hears of the cause.
#pragma once

namespace FullDisk {

// Tries to write. When that fails, shows a box that ends the game.
bool TellPlayer();

} // namespace FullDisk
