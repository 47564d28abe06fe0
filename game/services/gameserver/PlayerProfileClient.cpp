/*
 * Wraps profile reads and writes into typed calls, 1 to get and 2 to put, and sends them on the
 * queue's async list. The queue runs a callback only for the answer OK, so a refused call never
 * reaches the caller as success false.
 */
#include "game/services/gameserver/PlayerProfileClient.h"

#include "base/MessagePack.h"

void PlayerProfileClient::SendMessage(const String& method, int32_t type, const Bytes& data, RequestCallback callback) {
    auto header = New<S::Request>();
    header->PlayerProfile = New<TypedApiCall>({.Type = type, .Data = data});
    _requestQueue->SendRequest(method, header, std::move(callback), nullptr, nullptr, true);
}

void PlayerProfileClient::Get(const Guid& playerId, std::function<void(bool, const Ref<ProfileDTO>&)> callback) {
    Get(List<Guid>{playerId}, [callback = std::move(callback)](bool success, const List<Ref<ProfileDTO>>& profiles) {
        // An OK answer with an empty list also gives false and null.
        bool found = success && !profiles.IsNullOrEmpty();
        callback(found, found ? profiles[0] : nullptr);
    });
}

void PlayerProfileClient::Get(const List<Guid>& playerIds,
                              std::function<void(bool, const List<Ref<ProfileDTO>>&)> callback) {
    Bytes ids;
    // The ids are joined without count or separator, so they can only be told apart by their fixed
    // size.
    for (const Guid& id : playerIds) ids.AddRange(id.Raw());
    SendMessage("PlayerProfile_Get", 1, MessagePack::Write(ids),
                [callback = std::move(callback)](const Ref<S::Response>&, const Ref<DataCollection>& data) {
                    callback(true, MessagePack::Read<List<Ref<ProfileDTO>>>(data->Data));
                });
}

void PlayerProfileClient::Put(const List<Ref<ProfileDTO>>& profiles, std::function<void(bool)> callback) {
    SendMessage("PlayerProfile_Put", 2, MessagePack::Write(profiles),
                [callback = std::move(callback)](const Ref<S::Response>&, const Ref<DataCollection>&) {
                    // The callback may be left out here, while both forms of Get need one.
                    if (callback) callback(true);
                });
}
