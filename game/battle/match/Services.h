// Puts the services of this folder into the container.
#pragma once

class Container;

namespace battlematch {
void RegisterServices(Container& container);
}
