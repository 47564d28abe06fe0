// Puts the services of the battle's participants into the container.
#pragma once

class Container;

namespace participants {
void RegisterServices(Container& container);
}
