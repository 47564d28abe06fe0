// Covers the display while a scene starts.
#pragma once

#include "engine/core/Behaviour.h"

namespace Keldrath {
class UiEmpty : public engine::Behaviour {};
} // namespace Keldrath
