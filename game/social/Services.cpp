#include "game/social/Services.h"

#include "game/social/profiles/ZirazadudiRiviveDiduridIrided.h"

void social::RegisterServices(Container& container) { container.RegisterSingleton<ZirazadudiRiviveDiduridIrided>(); }
