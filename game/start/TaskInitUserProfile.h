// Brings the player's profile into memory, from the game server or, without one, from the local store, and builds the
// state engine over it. From then on modules and commands work.
#pragma once

#include "game/core/Task.h"
#include "sharedlogic/layouts/ProfileRecords.h"

namespace Hasquell {

class TaskInitUserProfile : public Task {
public:
    // Set while the servers run in this process, where the device's copy of the player can simply be handed over.
    static inline std::function<void(const Bytes& state)> RestoreOnServer;

    void Run() override;

private:
    void AskServer();
    void TakeFromServer(const Bytes& state);
    void UseProfile(const Ref<UserProfile>& profile);
};

} // namespace Hasquell
