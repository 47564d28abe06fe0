/*
 * Registers one message handler and one room client for the whole container.
 */
#include "game/net/shared/Services.h"

#include "game/net/shared/RoomClient.h"

void netshared::RegisterServices(Container& container) {
    container.RegisterSingleton<PhotonServerMessageHandler>();
    container.RegisterSingleton<RoomClient>();
}
