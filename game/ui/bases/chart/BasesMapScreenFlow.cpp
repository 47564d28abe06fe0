/*
 * Runs the chart by handing the context and scope on to BasesMapRun.
 */
#include "game/ui/bases/chart/BasesMapScreenFlow.h"

#include "game/ui/bases/chart/BasesMapRun.h"

engine::Routine Keldrath::BasesMapScreenFlow::Run(Ref<BasesUiCtx> basesUiCtx, Ref<engine::IScope> upperScope) const {
    return BasesMapRun::Run(basesUiCtx, upperScope);
}
