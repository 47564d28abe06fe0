#include "game/shop/Services.h"

#include "game/core/ContainerExtensions.h"
#include "game/shop/Purchaser.h"

void shop::RegisterServices(Container& container) { RegisterEngineSingleton<Purchaser>(container, "", true); }
