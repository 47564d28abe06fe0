// Brings the player's profile into memory, from the game server or, without one, from the local store, and builds the
// state engine over it. From then on modules and commands work.
#pragma once

#include "game/core/Task.h"
#include "sharedlogic/layouts/ProfileRecords.h"

namespace Hasquell {

class TaskInitUserProfile : public Task {
public:
    static inline bool HasOwnServers = false; // of this person's games: they take the device's copy when they know less
    static inline String Restore;             // --restore: a profile to go on from; null for none

    void Run() override;

private:
    Ref<UserProfile> StoredProfile();
    void AskServer(const Bytes& state = nullptr);
    void TakeFromServer(const Bytes& state, const String& keptAside);
    void UseProfile(const Ref<UserProfile>& profile);

    bool _hasSentState = false;
};

} // namespace Hasquell
