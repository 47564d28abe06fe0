// The boats of the chosen base: each can be sent to another base, upgraded or sold, and a free place buys a new one. At
// the headquarters there is no list; the fleet's active boat is sent, and the flow ends with that.
//
// A chosen boat stands in the hangar's active slot, so that the workshop works on it, and the hangar's own boat is
// parked. Every way out puts both back.
#pragma once

#include "game/ui/bases/host/IBasesFlow.h"

namespace Keldrath {

class TransferScreenFlow : public IBasesFlow {
public:
    engine::Routine Run(Ref<BasesUiCtx> basesUiCtx, Ref<engine::IScope> upperScope) const override;
};

} // namespace Keldrath
