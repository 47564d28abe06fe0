// The dock of the chosen base, with its boats at the piers. From here it is upgraded, and its missions and the list of
// its boats are opened.
#pragma once

#include "game/ui/bases/host/IBasesFlow.h"

namespace Keldrath {

class SubBasesScreenFlow : public IBasesFlow {
public:
    engine::Routine Run(Ref<BasesUiCtx> basesUiCtx, Ref<engine::IScope> upperScope) const override;
};

} // namespace Keldrath
