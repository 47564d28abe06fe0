// Registers what the hangar's stage offers to screens.
#pragma once

#include "base/Container.h"

namespace hangarstage {
void RegisterServices(Container& container);
}
