// A mission before its start: what it pays, and slots that the player fills with boats of the base until their power is
// enough. The caller has set the host's current base and mission.
#pragma once

#include "game/ui/bases/host/IBasesFlow.h"

namespace Keldrath {

class BriefingScreenFlow : public IBasesFlow {
public:
    engine::Routine Run(Ref<BasesUiCtx> basesUiCtx, Ref<engine::IScope> upperScope) const override;
};

} // namespace Keldrath
