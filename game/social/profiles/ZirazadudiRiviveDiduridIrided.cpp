/*
 * Fetches profile records, turns them into profiles with named statistics and hands them to a
 * callback or, in the versions without one, to an event. A request for one player tries the cache
 * first. Records from the server pass through ConvertInternal, which copies them and fills the
 * cache.
 */
#include "game/social/profiles/ZirazadudiRiviveDiduridIrided.h"

#include "game/services/gameserver/PlayerProfileClient.h"

void ZirazadudiRiviveDiduridIrided::Get(const Guid& playerId, std::function<void(bool, const Profile&)> callback) {
    // The copied reference keeps the profile alive during the callback, which may itself change
    // the cache that the pointer leads into.
    if (const Profile* known = _cache.Find(playerId)) return callback(true, Profile(*known));
    _client->Get(playerId, Bound(this, [this, callback](bool success, const Ref<ProfileDTO>& profile) {
                     callback(success, success ? ConvertInternal(profile) : Profile());
                 }));
}

void ZirazadudiRiviveDiduridIrided::Get(const Guid& playerId) {
    Get(playerId, [this](bool success, const Profile& profile) { OnPlayerProfileReceived(success, profile); });
}

void ZirazadudiRiviveDiduridIrided::Get(const List<Guid>& playerIds,
                                        std::function<void(bool, const List<Profile>&)> callback) {
    _client->Get(playerIds, Bound(this, [this, callback](bool success, const List<Ref<ProfileDTO>>& records) {
                     // A failure passes a null list, so look at the flag before the list.
                     if (!success) return callback(false, nullptr);
                     List<Profile> profiles;
                     // A null record becomes a null entry, which keeps the length and order of the
                     // answer.
                     for (const Ref<ProfileDTO>& record : records) profiles.Add(ConvertInternal(record));
                     callback(true, profiles);
                 }));
}

void ZirazadudiRiviveDiduridIrided::Get(const List<Guid>& playerIds) {
    Get(playerIds,
        [this](bool success, const List<Profile>& profiles) { OnPlayerProfilesReceived(success, profiles); });
}

void ZirazadudiRiviveDiduridIrided::Put(const List<Ref<ProfileDTO>>& profiles, std::function<void(bool)> callback) {
    _client->Put(profiles, std::move(callback));
}

Ref<DerozuvuzuVudoviDazirev> ZirazadudiRiviveDiduridIrided::Convert(const Ref<ProfileDTO>& profile) {
    // The record must not be null here; ConvertInternal checks that before it calls.
    return New<DerozuvuzuVudoviDazirev>(*Clone(profile));
}

Ref<DerozuvuzuVudoviDazirev> ZirazadudiRiviveDiduridIrided::ConvertInternal(const Ref<ProfileDTO>& record) {
    if (!record) return {};
    Profile profile = Convert(record);
    // Without a creator the profile is fetched anew each time. A remembered one is shared between
    // the cache and all who receive it, so do not change it.
    if (!profile->CreatedBy.IsEmpty()) _cache.Set(profile->PlayerId, profile);
    return profile;
}
