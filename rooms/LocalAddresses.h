// At which IPv4 addresses other machines may reach this one.
#pragma once

#include "base/String.h"

#include <vector>

namespace rooms {

std::vector<String> LocalAddresses();

} // namespace rooms
