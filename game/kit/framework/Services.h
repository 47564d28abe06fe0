// What this folder gives to the container: the screen manager, the notification queue, the services' own boxes.
#pragma once

#include "base/Container.h"

namespace framework {
void RegisterServices(Container& container);
}
