// The id under which a command's record travels in its container.
#pragma once

#include <cstdint>
#include <string_view>

namespace CommandCode {

// Takes the record's simple name, such as "BasesModule_SellBoat". 0 for an empty one.
int32_t CodeByName(std::string_view name);

} // namespace CommandCode
