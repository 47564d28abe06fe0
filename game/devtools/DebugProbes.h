// Components that the start-up makes for developers. Two only hold services, as places to hang an experiment on; the
// third logs the profiles of other players as they arrive.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "game/kit/framework/Gui.h"

class QuestModule;
class RequestQueue;
class ZirazadudiRiviveDiduridIrided;

class VanityState;

namespace Keldrath {

class DebugShowQuests : public engine::Behaviour {
    Service<QuestModule> _questModule;
    Service<VanityState> _vanityState;
    Service<Gui> _gui;
};

class DebugSendFeedback : public engine::Behaviour {
    Service<RequestQueue> _requestQueue;
};

class DebugDrawPlayerProfile : public engine::Behaviour {
protected:
    void OnStarted() override;

private:
    Service<ZirazadudiRiviveDiduridIrided> _playerProfileClient;
};

} // namespace Keldrath
