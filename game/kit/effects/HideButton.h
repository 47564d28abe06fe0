// Hides a button where the configuration has no use for it: without a game server, or without leader boards.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "game/services/VelkarisConfig.h"

namespace Keldrath {

class HideButton : public engine::Behaviour {
protected:
    void OnFrame() override;

private:
    Service<VelkarisConfig> _config;
    Ref<engine::Object> _buttonToHide;
};

} // namespace Keldrath
