// Fetches what other players show of themselves from the game server, and stores such profiles there.
#pragma once

#include "game/services/gameserver/RequestQueue.h"
#include "sharedlogic/layouts/PlayerProfileRecords.h"

class IProfileStorageCallback {
public:
    using ProfileDTO = ServerShared::PlayerProfile::ProfileDTO;
    virtual ~IProfileStorageCallback() = default;
    // Answers come on the main thread, and only when the server gives one.
    virtual void Get(const Guid& playerId,
                     std::function<void(bool success, const Ref<ProfileDTO>& profile)> callback) = 0;
    virtual void Get(const List<Guid>& playerIds,
                     std::function<void(bool success, const List<Ref<ProfileDTO>>& profiles)> callback) = 0;
    virtual void Put(const List<Ref<ProfileDTO>>& profiles, std::function<void(bool success)> callback) = 0;
};

class PlayerProfileClient : public Referable, public IProfileStorageCallback {
public:
    void Get(const Guid& playerId, std::function<void(bool, const Ref<ProfileDTO>&)> callback) override;
    void Get(const List<Guid>& playerIds, std::function<void(bool, const List<Ref<ProfileDTO>>&)> callback) override;
    void Put(const List<Ref<ProfileDTO>>& profiles, std::function<void(bool)> callback) override;

private:
    void SendMessage(const String& method, int32_t type, const Bytes& data, RequestCallback callback);

    Service<RequestQueue> _requestQueue;
};
