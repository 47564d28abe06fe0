#include "game/social/Services.h"

#include "game/net/friends/EngineFriendsClient.h"
#include "game/social/leagues/LeaguesClient.h"
#include "game/social/party/BattleFriends.h"
#include "game/social/profiles/ZirazadudiRiviveDiduridIrided.h"

void social::RegisterServices(Container& container) {
    container.RegisterSingleton<ZirazadudiRiviveDiduridIrided>();
    container.RegisterSingleton<LeaguesClient>();
    EngineFriendsClient::RegisterServices(container);
    container.RegisterSingleton<IBattleFriends, BattleFriends>();
}
