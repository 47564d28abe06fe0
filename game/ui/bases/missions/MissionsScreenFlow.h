// The list of the chosen base's missions. A row's Start opens the briefing; claiming and replacing are the rows' own.
#pragma once

#include "game/ui/bases/host/IBasesFlow.h"

namespace Keldrath {

class MissionsScreenFlow : public IBasesFlow {
public:
    engine::Routine Run(Ref<BasesUiCtx> basesUiCtx, Ref<engine::IScope> upperScope) const override;
};

} // namespace Keldrath
