// Makes the profile of a new player. It holds no module state: the host makes those when it loads the profile.
#pragma once

#include "sharedlogic/layouts/ProfileRecords.h"

namespace DefaultStateFactory {

inline Ref<UserProfile> MakeDefaultState(const Guid& playerId) {
    return New<UserProfile>({.UserId = playerId.ToByteArray()});
}

} // namespace DefaultStateFactory
