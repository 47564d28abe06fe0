// Puts the services of this folder into the container.
#pragma once

class Container;

namespace analytics {
void RegisterServices(Container& container);
}
