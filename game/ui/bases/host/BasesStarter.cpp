#include "game/ui/bases/host/BasesStarter.h"

#include "game/ui/bases/host/BasesMainScreenFlow.h"
#include "game/ui/bases/host/BasesUiCtx.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/TutorialModule.h"

namespace Keldrath {

COMPONENT(BasesStarter, BASE(InitableMonoBehaviour))

void BasesStarter::SafeStart() {
    SharedLogicCommand::BasesModule::Init();
    Service<TutorialModule> tutorials; // the gift of its end, for who had no second boat then
    if (tutorials->IsTutorialCompleted(TutorialType::bases_tutorial) && !tutorials->GiveFistMaterial())
        SharedLogicCommand::TutorialModule::GivePlayerTutorialMaterial();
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
