/*
 * Registers the block's fields for the scene or template to fill, and runs no logic itself.
 */
#include "game/kit/framework/BasesMissionMessage.h"

namespace Keldrath {

COMPONENT(BasesMissionMessage, FIELD(SilverNumText), FIELD(MaterialsNumText), FIELD(BonusRewNumText),
          FIELD(BonusRewNameText), FIELD(BonusRewNumImg), FIELD(BonusTapeTf), FIELD(BonusRewBlockTf))

} // namespace Keldrath
