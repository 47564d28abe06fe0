// The root of every visit to the bases. It hooks the back button, runs the flow that was asked for, keeps the bases
// supplied with missions, and in the end gives the hangar its view and its own boat back.
#pragma once

#include "game/ui/bases/host/IBasesFlow.h"

#include <memory>

namespace Keldrath {

class BasesMainScreenFlow {
public:
    static engine::Routine Run(Ref<BasesUiCtx> basesUiCtx, std::shared_ptr<IBasesFlow> ScreenFlow);

private:
    static void Hook(const Ref<BasesUiCtx>& ctx, const Ref<engine::IScope>& mainScope);
    static void Leave(BasesUiCtx& ctx);
    static engine::Routine RunBasesFlow(Ref<BasesUiCtx> ctx, std::shared_ptr<IBasesFlow> flow,
                                        Ref<engine::IScope> mainScope);
    static void RefreshMissionPools(const BasesUiCtx& ctx);
    static engine::Routine MissionsRenewCycle(Ref<BasesUiCtx> ctx);
};

} // namespace Keldrath
