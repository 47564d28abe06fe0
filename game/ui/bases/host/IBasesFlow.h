// One screen of the bases and what can be done on it. Flows nest: a run opens a scope inside its caller's, subscribes
// its clean-up there, and starts its timers bounded by it, so that ending any scope undoes all that lies within. A flow
// object holds nothing; the state of a run lives in its routine.
#pragma once

#include "engine/core/Routine.h"
#include "engine/core/Scope.h"

namespace Keldrath {

class BasesUiCtx;

class IBasesFlow {
public:
    virtual ~IBasesFlow() = default;
    virtual engine::Routine Run(Ref<BasesUiCtx> basesUiCtx, Ref<engine::IScope> upperScope) const = 0;
};

} // namespace Keldrath
