// Puts the services of this folder into the container.
#pragma once

class Container;

namespace services {
void RegisterServices(Container& container);
}
