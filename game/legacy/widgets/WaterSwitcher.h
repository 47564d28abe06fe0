// Shows the first of several waters.
#pragma once

#include "engine/core/Behaviour.h"

namespace Keldrath {

class WaterSwitcher : public engine::Behaviour {
protected:
    void OnStarted() override;

private:
    List<Ref<engine::Object>> targets;
};

} // namespace Keldrath
