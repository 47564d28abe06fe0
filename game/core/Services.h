// Puts the services of this folder into the container, and later the player's state.
#pragma once

#include "sharedlogic/engine/ISharedLogic.h"

namespace core {

void RegisterServices(Container& container);

// From now on the container also hands out the modules and design tables of that state engine.
void UseSharedLogic(Container& container, const Ref<ISharedLogic>& logic);

} // namespace core
