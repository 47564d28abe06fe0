/*
 * Registers KeldrathPurchaser as an engine singleton and has the container answer requests for
 * Purchaser with it.
 */
#include "game/shop/Services.h"

#include "game/core/ContainerExtensions.h"
#include "game/shop/KeldrathPurchaser.h"

void shop::RegisterServices(Container& container) {
    RegisterEngineSingleton<Keldrath::KeldrathPurchaser>(container, "", true);
    AnswerWith<Purchaser, Keldrath::KeldrathPurchaser>(container);
}
