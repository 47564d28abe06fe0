// Marks the stealth mission's panel, which only states the goal.
#pragma once

#include "engine/core/Behaviour.h"

class UIStealthGameModePanel : public engine::Behaviour {};
