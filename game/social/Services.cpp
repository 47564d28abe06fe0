#include "game/social/Services.h"

#include "game/social/leagues/LeaguesClient.h"
#include "game/social/profiles/ZirazadudiRiviveDiduridIrided.h"

void social::RegisterServices(Container& container) {
    container.RegisterSingleton<ZirazadudiRiviveDiduridIrided>();
    container.RegisterSingleton<LeaguesClient>();
}
