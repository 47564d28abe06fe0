// The sign of a boat's special ability. A press explains it.
#pragma once

#include "base/Container.h"
#include "engine/ui/widgets/Image.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/ui/hangar/fleet/BoatAbility.h"

namespace Keldrath {

class UiUltItem : public engine::Behaviour {
public:
    void SetUltInfo(const SubmarineDef& def);
    void OnClick();

private:
    Ref<engine::Image> _ultIcon;
    Service<SpritesDatabase> _spritesDatabase;
    BoatAbility _ability;
};

} // namespace Keldrath
