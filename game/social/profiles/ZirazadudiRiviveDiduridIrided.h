// The client for other players' profiles: fetches them from the game server and remembers those that somebody else
// made (bots), which never change. Ask the container for it.
#pragma once

#include "base/Container.h"
#include "game/social/profiles/DerozuvuzuVudoviDazirev.h"

class IProfileStorageCallback;

class ZirazadudiRiviveDiduridIrided : public Referable {
public:
    using ProfileDTO = ServerShared::PlayerProfile::ProfileDTO;
    using Profile = Ref<DerozuvuzuVudoviDazirev>;

    // They answer the two calls without a callback.
    Event<bool, Profile> OnPlayerProfileReceived;
    Event<bool, List<Profile>> OnPlayerProfilesReceived;

    void Get(const Guid& playerId,
             std::function<void(bool success, const Profile&)> callback); // at once, if remembered
    void Get(const Guid& playerId);
    void Get(const List<Guid>& playerIds,
             std::function<void(bool success, const List<Profile>&)> callback); // always asks
    void Get(const List<Guid>& playerIds);
    void Put(const List<Ref<ProfileDTO>>& profiles, std::function<void(bool success)> callback);
    static Profile Convert(const Ref<ProfileDTO>& profile); // a deep copy

private:
    Profile ConvertInternal(const Ref<ProfileDTO>& profile);

    Service<IProfileStorageCallback> _client;
    Map<Guid, Profile> _cache;
};
