/*
 * Subscribes to the player profile client and writes the profiles of each successful answer to the
 * log as JSON; a failed answer leaves no line.
 */
#include "game/devtools/DebugProbes.h"

#include "base/Json.h"
#include "game/social/profiles/ZirazadudiRiviveDiduridIrided.h"

namespace Keldrath {

void DebugDrawPlayerProfile::OnStarted() {
    using Profile = ZirazadudiRiviveDiduridIrided::Profile;
    auto write = [](bool success, const Profile& profile) {
        if (success) Log::Info("{}", Json::Write(ServerShared::PlayerProfile::ProfileDTO(*profile)));
    };
    _playerProfileClient->OnPlayerProfileReceived.Subscribe(this, write);
    // The lambda above is copied into this one, because answers can come after OnStarted has
    // returned.
    _playerProfileClient->OnPlayerProfilesReceived.Subscribe(this, [write](bool success, const List<Profile>& all) {
        if (success)
            for (const Profile& profile : all) write(true, profile);
    });
}

COMPONENT(DebugShowQuests)
COMPONENT(DebugSendFeedback)
COMPONENT(DebugDrawPlayerProfile)

} // namespace Keldrath
