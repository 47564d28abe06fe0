// Memory of small things that come and go all the time: objects, components, routines. Main thread only. Builds with
// the address sanitizer take it from the system, so that every fault shows.
#pragma once

#include <cstddef>

namespace engine {

void* TakeMemory(size_t size);
void GiveMemory(void* memory, size_t size);

} // namespace engine
