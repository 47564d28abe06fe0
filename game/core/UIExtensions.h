// What screens do with the children of a place.
#pragma once

#include "engine/core/Transform.h"

namespace UIExtensions {
void DestroyChildren(engine::Transform& parent); // they are out of sight and layout at once
} // namespace UIExtensions
