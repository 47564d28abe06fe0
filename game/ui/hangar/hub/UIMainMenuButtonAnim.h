// Lets a button of the main menu stand out while its screen is open: its icon grows and its glow appears.
#pragma once

#include "engine/core/Behaviour.h"

namespace Keldrath {

class UIMainMenuButtonAnim : public engine::Behaviour {
public:
    void SetActive(bool active);

private:
    Ref<engine::Object> _icon, _glow;
};

} // namespace Keldrath
