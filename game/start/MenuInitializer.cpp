/*
 * SafeStart clears the placeholder screen, sets the hangar's state and hands three plain
 * functions, each wrapped in a MenuStep, to a task queue. Their order matters: the boat is loaded
 * and refilled before the hub's screens are shown, and unused assets are let go after that. Ads,
 * purchases and the loader of levels are touched once the queue has been started.
 */
#include "game/start/MenuInitializer.h"

#include "engine/templates/Assets.h"
#include "game/analytics/AdsManager.h"
#include "game/core/CoroutineUtil.h"
#include "game/core/RuzivevedoAddressables.h"
#include "game/core/TutorialManager.h"
#include "game/kit/framework/Gui.h"
#include "game/kit/framework/UiEmpty.h"
#include "game/shop/Purchaser.h"
#include "game/ui/chat/UiSubmarineChatWindow.h"
#include "game/ui/hangar/hub/UiBoatMenuController.h"
#include "game/ui/hangar/hub/UiMainScreenController.h"
#include "game/ui/hangar/stage/HangarStateViewSwitcher.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/RuzivevedoModule.h"

COMPONENT(MenuInitializer, BASE(InitableMonoBehaviour))

namespace {

// Turns a plain function into a task for the queue. OnComplete stands behind the catch, so a step
// that threw a std::exception still reports its end; without that, the steps after it would not
// get their turn.
class MenuStep : public Task {
public:
    MenuStep(const char* name, void (*call)()) : _name(name), _call(call) {}
    std::string Name() const override { return _name; }
    void Run() override {
        try {
            _call();
        } catch (const std::exception& error) {
            Log::Error("{} failed: {}", _name, error.what());
        }
        OnComplete(*this);
    }

private:
    // Only the pointer is kept, so the text has to outlive the task, as the string literals below
    // do.
    const char* _name;
    void (*_call)();
};

void PrepareActiveBoat() {
    SharedLogicCommand::RuzivevedoModule::LoadSavedSubmarine();
    auto boat = ContainerHolder::Get().Resolve<RuzivevedoModule>()->GetActiveSubmarine();
    // Without an active boat there is nothing to refill.
    if (boat) SharedLogicCommand::ConsumableModule::Refill(boat->SerialId);
}

void ShowHub() {
    auto gui = ContainerHolder::Get().Resolve<Gui>();
    gui->Show<Keldrath::UiBoatMenuController>();
    gui->Show<UiSubmarineChatWindow>(GuiScreenType::Overlay); // closed
    gui->Show<Keldrath::UiMainScreenController>(TavrinLib::UI::GuiScreenType::Overlay);
}

} // namespace

void MenuInitializer::SafeStart() {
    TutorialManager::NeedTutorial = false;
    ContainerHolder::Get().Resolve<Gui>()->Close<Keldrath::UiEmpty>();
    HangarStateViewSwitcher::SetState(HangarStateView::State::MainHangar);
    _steps = New<TaskQueue>();
    _steps->AddTask(New<MenuStep>("PrepareActiveBoat", &PrepareActiveBoat));
    _steps->AddTask(New<MenuStep>("ShowHub", &ShowHub));
    _steps->AddTask(New<MenuStep>("UnloadUnused", &engine::Assets::UnloadUnused));
    _steps->RunQueue();
    ContainerHolder::Get().Resolve<Keldrath::AdsManager>()->LoadInterstitial();
    ContainerHolder::Get().Resolve<Purchaser>(); // for prices, and for what was paid when the game last ended
    ContainerHolder::Get().Resolve<RuzivevedoAddressables>(); // the first visit wakes the loader of levels
    CoroutineUtil::WaitForEndFrame(*this, [] { Log::Info("The hangar is open"); });
}
