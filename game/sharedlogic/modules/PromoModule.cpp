/*
 * Redeems a promo code by command. A refusal by the validator, which gets the code, the bonus and
 * the player's id, throws before GivePromoBonusToPlayer is reached, so it gives nothing.
 */
#include "game/sharedlogic/modules/PromoModule.h"

#include "game/sharedlogic/engine/ModuleType.h"
#include "game/sharedlogic/engine/SharedLogicException.h"

BIND_COMMAND(PromoModule, UsePromo)

void PromoModule::UsePromo(String promocode, String function, String parameter) {
    if (_promoValidator && !_promoValidator->Validate(promocode, function, parameter, SharedLogic().PlayerId()))
        throw SharedLogicException(SharedLogicExceptionType::PROMO_CODE_ERROR,
                                   fmt::format("Can't validate promo code: {}", promocode));
    GivePromoBonusToPlayer(function, parameter);
}
