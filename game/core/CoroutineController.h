// An empty component. Flows that outlive their screen run their routines on an object with it.
#pragma once

#include "engine/core/Behaviour.h"

class CoroutineController : public engine::Behaviour {};
