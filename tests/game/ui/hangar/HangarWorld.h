// A new player in the hub, as after his first login.
#pragma once

#include "game/analytics/Services.h"
#include "game/kit/framework/Services.h"
#include "game/kit/widgets/Services.h"
#include "game/services/VelkarisConfig.h"
#include "game/shop/Services.h"
#include "game/ui/hangar/hub/UiBoatMenuController.h"
#include "game/ui/hangar/stage/Services.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "tests/game/core/GameWorld.h"

class HangarWorld : public GameWorld {
public:
    HangarWorld() {
        Log::SetConsole(false);
        Container& container = ContainerHolder::Get();
        shop::RegisterServices(container);
        framework::RegisterServices(container);
        widgets::RegisterServices(container);
        hangarstage::RegisterServices(container);
        analytics::RegisterServices(container);
        SharedLogicCommand::MigrationModule::OnUserLogin();
        Screens = container.Resolve<TavrinLib::UI::Gui>();
        Screens->Show<Keldrath::UiBoatMenuController>();
        App.Frames(2);
    }
    template <class T> static Ref<T> Get() { return ContainerHolder::Get().Resolve<T>(); }
    std::string_view Top() const { return Screens->TopScreen()->Owner().Name().View(); }

    Ref<TavrinLib::UI::Gui> Screens;
};
