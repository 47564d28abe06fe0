// Where ids and the seeds of all generators come from: the system's entropy, or one seed, so that a run in stepped time
// goes the same way each time. Not for secrets. Any thread may draw.
#pragma once

#include <cstdint>
#include <optional>

namespace Chance {

uint32_t Draw();
void Seed(std::optional<uint64_t> seed); // none: the system's entropy again

} // namespace Chance
