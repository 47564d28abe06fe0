/*
 * Registers the room client and the message handler it uses as singletons.
 */
#include "game/net/rooms/Services.h"

#include "game/net/rooms/RoomClient.h"

void netshared::RegisterServices(Container& container) {
    container.RegisterSingleton<PhotonServerMessageHandler>();
    container.RegisterSingleton<RoomClient>();
}
