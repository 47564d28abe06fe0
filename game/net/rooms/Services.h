// Puts the services of this folder into the container.
#pragma once

class Container;

namespace netshared {
void RegisterServices(Container& container);
}
