// The enabled components of one class, in the order of their enabling, for code that runs over all of them.
#pragma once

#include <vector>

namespace engine {

template <class T> std::vector<T*>& EnabledOf() {
    static std::vector<T*> components;
    return components;
}

} // namespace engine
