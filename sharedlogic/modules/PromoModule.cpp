#include "sharedlogic/modules/PromoModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/engine/SharedLogicException.h"

BIND_COMMAND(PromoModule, UsePromo)

void PromoModule::UsePromo(String promocode, String function, String parameter) {
    if (_promoValidator && !_promoValidator->Validate(promocode, function, parameter, SharedLogic().PlayerId()))
        throw SharedLogicException(SharedLogicExceptionType::PROMO_CODE_ERROR,
                                   fmt::format("Can't validate promo code: {}", promocode));
    GivePromoBonusToPlayer(function, parameter);
}
