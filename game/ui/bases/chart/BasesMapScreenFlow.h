// The chart: a mark for each base with its missions around it, the sites of further bases, and the boats on their way.
// The hub opens it; the transfer flow also runs it under its own screen, to have a target picked.
#pragma once

#include "game/ui/bases/host/IBasesFlow.h"

namespace Keldrath {

class BasesMapScreenFlow : public IBasesFlow {
public:
    engine::Routine Run(Ref<BasesUiCtx> basesUiCtx, Ref<engine::IScope> upperScope) const override;
};

} // namespace Keldrath
