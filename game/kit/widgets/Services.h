// The shared widgets' entries of the global container.
#pragma once

#include "base/Container.h"

namespace widgets {
void RegisterServices(Container& container);
} // namespace widgets
