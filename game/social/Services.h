// Puts the services of this folder into the container.
#pragma once

class Container;

namespace social {
void RegisterServices(Container& container);
}
