// A place in the hangar that is still to come, with the level that brings it.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/ui/widgets/Text.h"

namespace Keldrath {

class UiSlotEmpty : public engine::Behaviour {
public:
    void SetView(int32_t lvlLock); // 0: nothing holds it back but the place before it

private:
    Ref<engine::Text> _lvlLockText;
    Ref<engine::Object> _lvlLock;
};

} // namespace Keldrath
