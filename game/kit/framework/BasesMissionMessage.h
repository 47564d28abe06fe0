// The block of a message box that shows the reward for a mission of the bases.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"

namespace Keldrath {

class BasesMissionMessage : public engine::Behaviour {
public:
    Ref<engine::Text> SilverNumText, MaterialsNumText, BonusRewNumText, BonusRewNameText;
    Ref<engine::Image> BonusRewNumImg;
    Ref<engine::UiTransform> BonusTapeTf, BonusRewBlockTf; // the ribbon and the block, shown only with a bonus
};

} // namespace Keldrath
