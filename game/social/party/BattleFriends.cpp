/*
 * Adapts the friends client to what the way into a battle asks for: it wraps the active room as a
 * party, sets the player's status and finds out who is not a friend yet. Once injected, it listens
 * for logins, and at each one it hooks the lobby's room events, which it passes on as
 * OnPartyChanged. A party holds on to the room it was made for, while the extension's functions
 * work on the lobby's room, so the party compares the two before it uses them.
 */
#include "game/social/party/BattleFriends.h"

#include "game/net/friends/EngineFriendsClient.h"
#include "game/net/friends/model/PartyFriends.h"
#include "game/social/party/EngineFriendsClientExtension.h"
#include "game/social/profiles/DerozuvuzuVudoviDazirev.h"

namespace {

class BattleParty : public IBattleParty {
public:
    explicit BattleParty(Ref<FriendsClient::IFriendsRoom> room) : _room(std::move(room)) {}

    bool ImHost() const override { return _room->ImHost(); }
    String GameSpecificData() const override { return _room->GameSpecificData(); }
    // For a party whose room is no longer the lobby's, the extension would read the data of
    // another party. Such a party answers null, as if no battle room had been made.
    String GetPhotonRoomId() const override {
        return IsCurrent() ? EngineFriendsClientExtension::GetPhotonRoomId(*_friendsClient) : String();
    }
    void SetPhotonRoomId(const String& room) override {
        if (IsCurrent()) EngineFriendsClientExtension::SetPhotonRoomId(*_friendsClient, room);
    }
    // The callback runs before this returns, and it must not be empty, as it is called without a
    // check.
    void Leave(std::function<void()> done) override {
        _room->Leave();
        done();
    }

    // The player's own profile is as old as the login, and the caller knows better: it rules nothing out.
    std::vector<Levels> LoadedLevels() const override {
        std::vector<Levels> masks;
        for (const Ref<FriendsClient::InvitedFriend>& member : _room->Party()) {
            const FriendsClient::FriendBase& player = *member->FriendInfo();
            // As a mask, -1 has all bits set, so a member without a profile counts as having every
            // level: 6 combined with -1 by AND stays 6. A profile that lacks the number reads as
            // 0, which is no level at all.
            bool isTold = player.Profile && player.Id != _friendsClient->Client()->Id();
            masks.push_back(static_cast<Levels>(isTold ? DerozuvuzuVudoviDazirev(*player.Profile).LoadedLevel() : -1));
        }
        return masks;
    }

private:
    bool IsCurrent() const { return _friendsClient->Lobby()->Room() == _room; } // a new login drops it

    Ref<FriendsClient::IFriendsRoom> _room;
    Service<EngineFriendsClient> _friendsClient;
};

} // namespace

Ref<IBattleParty> BattleFriends::PartyOf(const Ref<FriendsClient::IFriendsRoom>& room) {
    return room ? New<BattleParty>(room) : nullptr;
}

void BattleFriends::OnInjected() {
    if (!Enabled()) return;
    _friendsClient->Client()->OnInitialized.Subscribe(this, [this](FriendsClient::FriendInitResult result) {
        // Hooked before the outcome is told, so that a party which a listener makes in response is
        // noticed too.
        FollowLobby();
        OnInitialized(result == FriendsClient::FriendInitResult::Success);
    });
    // Serves a login that came before the injection. Without one there is no lobby yet, and this
    // does nothing.
    FollowLobby();
}

// There is none before the first login.
void BattleFriends::FollowLobby() {
    Ref<FriendsClient::ILobby> lobby = _friendsClient->Lobby();
    if (!lobby) return;
    for (auto* change : {&lobby->OnRoomCreated, &lobby->OnJoinRoom}) {
        // The same lobby may pass here more than once. Unsubscribing first keeps one change from
        // being told twice.
        change->Unsubscribe(this);
        change->Subscribe(this, [this](const auto&) { OnPartyChanged(); });
    }
}

bool BattleFriends::Enabled() const { return _friendsClient->Enabled(); }
bool BattleFriends::Initialized() const {
    return Enabled() && _friendsClient->Client()->Initialized() && _friendsClient->Client()->IsConnected();
}
Ref<IBattleParty> BattleFriends::ActiveRoom() const { return PartyOf(_friendsClient->ActiveRoom()); }

std::optional<GameTypeMode> BattleFriends::PartyMode() const {
    // GetMode goes through the lobby's room without a check and gives SURVIVAL for data it cannot
    // read, so having no party has to be told apart before it.
    if (!Initialized() || !_friendsClient->ActiveRoom()) return {};
    return EngineFriendsClientExtension::GetMode(*_friendsClient);
}

void BattleFriends::SetInBattle(bool inBattle) {
    using namespace RuzuvedaroRoroverAvadir;
    // After a battle the party may still be there, so the status falls back to InRoom with one and
    // to Online without.
    if (Enabled())
        _friendsClient->Client()->SetStatus(inBattle ? InBattle : _friendsClient->ActiveRoom() ? InRoom : Online);
}

void BattleFriends::FindStrangers(const List<Guid>& players, std::function<void(const List<uint32_t>&)> found) {
    _friendsClient->Client()->FriendList()->FindFriends(
        players, [found](const List<Ref<FriendsClient::IFriendContext>>& entries) {
            List<uint32_t> strangers;
            // Goes by the entries that the service returns, so a player without an entry is not
            // listed. If all are friends, the callback gets an empty list.
            for (const Ref<FriendsClient::IFriendContext>& entry : entries)
                if (!entry->IsMyFriend()) strangers.Add(entry->FriendInfo()->Id.Value());
            found(strangers);
        });
}
