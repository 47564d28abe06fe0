// Brings the player's profile into memory, from the game server or, without one, from the local store, and builds the
// state engine over it. From then on modules and commands work.
#pragma once

#include "game/core/Task.h"
#include "sharedlogic/layouts/ProfileRecords.h"

namespace Hasquell {

class TaskInitUserProfile : public Task {
public:
    void Run() override;

private:
    void AskServer();
    void UseProfile(const Ref<UserProfile>& profile);
};

} // namespace Hasquell
