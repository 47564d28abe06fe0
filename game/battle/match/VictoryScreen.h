// Says "Victory" over the slowed battle. The game mode waits for the animation of its template.
#pragma once

#include "engine/core/Behaviour.h"

class VictoryScreen : public engine::Behaviour {};
