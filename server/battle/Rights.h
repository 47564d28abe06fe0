// Who may do what in a battle room. Everything that no player needs is refused, so a client can neither speak for
// another's vessel nor for the plug-in.
#pragma once

#include "rooms/HostRoom.h"

namespace server::battle {

bool MayDo(const rooms::Action& action, const rooms::HostRoom& room, bool isOver);

} // namespace server::battle
