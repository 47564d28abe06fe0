#include "game/ui/bases/host/BasesStarter.h"

#include "game/ui/bases/host/BasesMainScreenFlow.h"
#include "game/ui/bases/host/BasesUiCtx.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

namespace Keldrath {

COMPONENT(BasesStarter, BASE(InitableMonoBehaviour))

void BasesStarter::SafeStart() {
    SharedLogicCommand::BasesModule::Init();
    if (!Instance) Instance = this;
}

// The screen outlives the scene, but its flows cannot.
void BasesStarter::OnDisabled() {
    if (!_ctx) return;
    _ctx->Abandon();
    _ctx->Owner().Destroy();
}

void BasesStarter::Open(std::shared_ptr<IBasesFlow> screenFlow, const String& currentBase) {
    if (_ctx && _ctx->IsOpen()) return;
    _ctx = _gui->Show<BasesUiCtx>();
    if (_ctx->BasesIncludedModules.BasesModule->GetAvailableBasesList().IsEmpty()) // a developer has reset them
        SharedLogicCommand::BasesModule::Init();
    _ctx->SetCurrentBaseInfo({});
    if (!currentBase.IsNull()) _ctx->ChangeChoosedBase(BasesModule::Headquarters);
    StartRoutine(BasesMainScreenFlow::Run(_ctx, std::move(screenFlow)));
}

} // namespace Keldrath
