/*
 * Plain services are registered as singletons, and those that are engine components through
 * RegisterEngineSingleton. Code that asks for IBadWordFilter or IBattleFriends gets
 * BadWordFilterAdapter or BattleFriends, and need not know those classes. EngineFriendsClient
 * registers its services itself.
 */
#include "game/social/Services.h"

#include "game/core/ContainerExtensions.h"
#include "game/net/friends/EngineFriendsClient.h"
#include "game/social/chat/BadWordFilterAdapter.h"
#include "game/social/chat/DuzavazezeZevaZeruvo.h"
#include "game/social/leagues/LeaguesClient.h"
#include "game/social/party/BattleFriends.h"
#include "game/social/profiles/ZirazadudiRiviveDiduridIrided.h"
#include "game/social/signin/Socials.h"

void social::RegisterServices(Container& container) {
    container.RegisterSingleton<ZirazadudiRiviveDiduridIrided>();
    container.RegisterSingleton<LeaguesClient>();
    RegisterEngineSingleton<Socials>(container, "", true);
    RegisterEngineSingleton<DuzavazezeZevaZeruvo>(container, "", true);
    RegisterEngineSingleton<BadWordFilterAdapter>(container, "", true);
    AnswerWith<TavrinLib::ChatClient::IBadWordFilter, BadWordFilterAdapter>(container);
    EngineFriendsClient::RegisterServices(container);
    container.RegisterSingleton<IBattleFriends, BattleFriends>();
}
