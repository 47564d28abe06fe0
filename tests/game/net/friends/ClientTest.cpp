// The friends client with its list and lobby, against a server that says what the test tells it to.
#include "game/net/friends/FriendsClient.h"
#include "game/net/friends/model/PartyFriends.h"
#include "game/net/friends/transport/TransportFactories.h"
#include "game/services/gameserver/ITimeProvider.h"
#include "tests/ExpectError.h"

#include <gtest/gtest.h>

namespace FriendsClient::clientTest {

// One object plays message provider, sender, factory and clock, so whatever the client resolves
// from the container ends up here and the test holds both ends of the talk. Requests are written
// down in `sent`, and only the latest handler is kept in `awaiter`, so a test must answer a
// request before the client makes another whose answer it wants.
struct ScriptedLine : Referable, IMessageProviderEvents, IMessageSender, IFriendsClientTransportFactory, ITimeProvider {
    Ref<IMessageProviderEvents> CreateMessageProvider() override { return Ref<ScriptedLine>(this); }
    Ref<IMessageSender> CreateMessageSender(const Ref<IMessageProviderEvents>&) override {
        return Ref<ScriptedLine>(this);
    }
    bool IsSynced() const override { return true; }
    DateTime Now() const override { return now; }
    bool IsConnected() const override { return connected; }
    bool IsValid() const override { return connected; }
    // The flag is set before the event goes out, so a handler that asks IsConnected already sees
    // true. A Start on a connected line raises nothing.
    void Start() override {
        if (!std::exchange(connected, true)) OnConnected();
    }
    void Stop() override { connected = false; }
    // Every name is followed by a space, which is why expected strings such as "Init " end with
    // one. Request passes through here too, so both kinds of message are recorded alike.
    void Notify(int32_t, int32_t type, const Bytes& data) override {
        sent += std::string(EnumText(static_cast<FriendRequest>(type))) + " ";
        lastData = data;
    }
    // Messages to a list of receivers leave no trace, so they never show up in what Sent returns.
    void Notify(const List<int32_t>&, int32_t, const Bytes&) override {}
    int32_t Request(int32_t, int32_t type, const Bytes& data, Ref<IMessageHandler> handler) override {
        Notify(0, type, data);
        awaiter = handler;
        return ++tag;
    }

    // Time stands still until a test moves it, which makes limits exact to the second.
    DateTime now{2030, 1, 1, 0, 0, 0, DateTime::Zone::Utc};
    bool connected = false;
    std::string sent;
    Bytes lastData;
    Ref<IMessageHandler> awaiter;
    int tag = 0;
};

// Single digits, so that Ids can run them together: "23" is Ann followed by Bob.
constexpr QuvId Me(1), Ann(2), Bob(3), Eve(4);
constexpr int64_t Harbour = 70;

Ref<FriendBase> Player(QuvId id) { return New<FriendBase>({.Id = id, .Status = FriendStatus::Online}); }

class FriendsModel : public testing::Test {
protected:
    // The container has to hold the line before the client is made, because the client is given no
    // other way to reach it. The line exists by then, since member initializers run before this
    // body.
    FriendsModel() {
        ContainerHolder::Set(New<Container>());
        ContainerHolder::Get().RegisterInstance<IFriendsClientTransportFactory>(line);
        ContainerHolder::Get().RegisterInstance<ITimeProvider>(line);
        client = New<FriendsClient>(Guid(), "");
    }
    // Dropping the awaiter releases a handler that the line would otherwise keep, and the fresh
    // container lets go of the line itself, so the next test starts with nothing of this one.
    ~FriendsModel() override {
        client->Dispose();
        line->awaiter = nullptr;
        ContainerHolder::Set(New<Container>());
    }

    // Code and Info are filled in here, so a caller gives only what differs from a plain login
    // with Ann and Bob as friends. The list and the lobby are fetched after the answer because
    // they are null before a successful login. The closing Sent throws away the login's own
    // requests.
    void LogIn(FriendInitResponse answer = {.Friends = {Player(Ann), Player(Bob)}}) {
        answer.Code = FriendInitResult::Success;
        answer.Info = Player(Me);
        client->Start();
        Answer(answer);
        list = client->FriendList();
        lobby = client->Lobby();
        Sent();
    }
    // The extra Ref keeps the handler alive during the call, in case it makes a new request and so
    // replaces `awaiter`. The awaiter is not cleared: a second Answer with no request in between
    // goes to the same handler under the same tag.
    template <class T> void Answer(const T& record) {
        Ref(line->awaiter)->Handle(0, MessagePack::Write(record), line->tag, nullptr);
    }
    // The record's own Event becomes the message type, so a record pushed this way must have it
    // set.
    template <class T> void Push(const T& record) {
        line->OnMessage({.Type = static_cast<int32_t>(record.Event), .Data = MessagePack::Write(record)}, nullptr);
    }
    // The expiry is counted from the line's clock; a negative one makes an invitation that is
    // already over when it arrives.
    void PushRoom(FriendEvent event, QuvId from, int expiry = 30) {
        Push(RoomInviteEventMessage{event, from, Harbour, line->now.AddSeconds(expiry)});
    }
    void PushInfo(FriendEvent event, QuvId host, std::initializer_list<QuvId> members, DateTime timeout = {}) {
        RoomInfoEventMessage info{.Event = event, .RoomId = Harbour, .Timeout = timeout, .Party = {}, .Host = host};
        for (QuvId id : members) info.Party.Add(Player(id));
        Push(info);
    }
    Ref<IFriendsRoom> HostAParty() {
        lobby->CreateRoom(TimeSpan::FromHours(1), "data", nullptr);
        Answer(FriendRoomResponse{Harbour, RoomResult::Success, 8});
        return lobby->Room();
    }
    // The room's description comes before the join, as a guest would hear it: first Ann alone in
    // her room, then this player entering it.
    Ref<IFriendsRoom> JoinAnnsParty() {
        PushInfo(FriendEvent::RoomInfo, Ann, {Ann});
        Push(RoomJoinEventMessage{FriendEvent::RoomJoin, Harbour, Player(Me)});
        return lobby->Room();
    }

    // The arguments are dropped and only the name is added, so Told shows which events fired and
    // in what order. The name is kept as a pointer and must outlive the subscription, as a literal
    // does.
    template <class... Args> void Note(const Event<Args...>& event, const char* name) {
        event.Subscribe([this, name](Args...) { told += std::string(name) + " "; });
    }
    // The order is that of the list, so comparing the result checks the order and any duplicates
    // as well as who is in it.
    template <class T> static std::string Ids(const List<T>& people) {
        std::string ids;
        for (const T& one : people) ids += std::to_string(one->FriendInfo()->Id.Value());
        return ids;
    }
    std::string Sent() { return std::exchange(line->sent, ""); }
    std::string Told() { return std::exchange(told, ""); }

    Ref<ScriptedLine> line = New<ScriptedLine>();
    Ref<FriendsClient> client;
    Ref<IFriendList> list;
    Ref<ILobby> lobby;
    std::string told;
};

TEST_F(FriendsModel, IsHarmlessBeforeALoginAndKeepsItsObjectsAfterTheNext) {
    client->SetStatus(3);
    EXPECT_EQ(client->Status(), FriendStatus::Offline);
    EXPECT_FALSE(client->IsMyFriend(Ann));
    client->Start();
    // A refused login must leave the client as it was before: not initialized, with neither list
    // nor lobby.
    Answer(FriendInitResponse{.Code = FriendInitResult::InvalidAuth});
    EXPECT_EQ(Sent(), "Init ");
    EXPECT_FALSE(client->Initialized() || client->FriendList() || client->Lobby());

    LogIn();
    Ref<IFriendList> first = list;
    Ref<IFriendsRoom> room = HostAParty();
    client->SetStatus(3); // in battle
    // Beside good entries this login brings a null friend, Bob twice, an empty and a null
    // invitation, and a gift from Eve, who is no friend.
    LogIn({.InvitedFriends = {Eve},
           .Friends = {Player(Bob), nullptr, Player(Bob)},
           .PendingFriendInvites = {New<InviteFriendDescription>(), nullptr},
           .Gifts = {New<GiftDescription>({.From = Eve, .To = Me}), New<GiftDescription>({.From = Bob, .To = Me}),
                     New<GiftDescription>({.From = Me, .To = Bob, .Id = 5})}});
    EXPECT_TRUE(list == first);
    EXPECT_EQ(client->Status(), 3);
    // Bob is listed once, only his gift is kept, and neither invitation survives, which gives "3",
    // "3" and nothing after the last comma.
    EXPECT_EQ(Ids(list->Friends()) + "," + Ids(list->Gifts()) + "," + Ids(list->FriendInvitations()), "3,3,");
    EXPECT_EQ(list->MyGifts().Count(), 1);
    EXPECT_TRUE(client->GetInvitationByFriend(Eve));
    // The room belongs to the earlier login, so the new one has to end it for those who still hold
    // it.
    EXPECT_EQ(room->RoomStatus(), RoomStatus::Left);
    EXPECT_FALSE(lobby->Room());
}

TEST_F(FriendsModel, AnInvitationOutlastsAFullListAndThenMakesOneFriend) {
    LogIn();
    list->FindFriend(Eve, [](const auto&) {});
    Answer(FriendBaseResponse{{Player(Eve)}});
    // This context is made by the search, before Eve is a friend. The last check wants the very
    // same object in the friends list, so that whoever holds it sees the change.
    Ref<IFriendContext> eve = list->FindFriendOrNull(Eve);
    Push(FriendsInviteEventMessage{FriendEvent::FriendInvite, Eve, 9, Player(Eve)});
    Note(list->OnNewFriend, "new");
    Note(list->OnFriendsUpdated, "friends");
    Note(list->OnInvitesUpdated, "invites");
    auto accept = [&] {
        list->FriendInvitations().First()->Accept([&](int64_t, InviteFriendResult) { told += "back "; });
    };
    // Three calls make two requests: the second comes while the first is unanswered and is dropped
    // without a callback. After MyLimit the invitation is still listed, or First would have
    // nothing to accept the third time.
    accept();
    accept();
    Answer(FriendInviteResponse{9, InviteFriendResult::MyLimit});
    accept();
    Answer(FriendInviteResponse{9, InviteFriendResult::Success});
    // The server reports the same friendship once more under another id. Nothing further is told,
    // and Eve stays in the list once.
    Push(FriendsInviteEventMessage{FriendEvent::FriendAccept, Eve, 10, Player(Eve)});
    EXPECT_EQ(Sent(), "FindFriend FriendInviteAccept FriendInviteAccept ");
    EXPECT_EQ(Told(), "back new friends invites back ");
    EXPECT_EQ(Ids(list->Friends()), "234");
    EXPECT_TRUE(eve->IsMyFriend() && list->Friends().Last() == eve);
}

TEST_F(FriendsModel, OwnInvitationsCanBeCancelledAndMadeAnew) {
    LogIn();
    list->FindFriends({Guid::NewGuid()}, [](const auto&) {});
    Answer(FriendBaseResponse{{Player(Eve)}});
    Ref<IFriendContext> eve = list->FindFriendOrNull(Eve);
    Ref<IFriendInviteContext> first = eve->InviteFriend(nullptr);
    first->Send();
    // Until the server has answered there is nothing to cancel, so Cancel refuses.
    EXPECT_FALSE(first->Cancel());
    Answer(FriendInviteResponse{9, InviteFriendResult::Success});
    Push(FriendEventMessage{FriendEvent::FriendRemoved, Ann});
    // While an invitation is open, asking for one gives back the same object, even after another
    // friend was removed.
    EXPECT_TRUE(eve->InviteFriend(nullptr) == first);
    EXPECT_EQ(Ids(list->Friends()), "3");
    // The flag is set directly, so no event is raised. A refused Cancel must not use the
    // invitation up, as the same call succeeds once the line is back.
    line->connected = false;
    EXPECT_FALSE(first->Cancel());
    line->connected = true;
    EXPECT_TRUE(first->Cancel());

    Ref<IFriendInviteContext> second = eve->InviteFriend(nullptr);
    Note(second->OnReject, "rejected");
    second->Send();
    Answer(FriendInviteResponse{10, InviteFriendResult::Success});
    // The invitation's number is right but the sender is not, so this must change nothing; the
    // same event from Eve then counts.
    Push(FriendsInviteEventMessage{FriendEvent::FriendReject, Bob, 10});
    EXPECT_FALSE(second->CanResend());
    Push(FriendsInviteEventMessage{FriendEvent::FriendReject, Eve, 10});
    EXPECT_EQ(Told(), "rejected ");
    EXPECT_TRUE(second->CanResend());
}

TEST_F(FriendsModel, OnlyGiftsThatWereTakenCountAgainstTheLimit) {
    LogIn({.Friends = {Player(Ann)}, .Config = {.GiftsStackSize = 1}});
    Ref<IFriendContext> ann = list->Friends().First();
    auto give = [&] {
        ann->SendGift(0, [&](int64_t, GiftResult result, DateTime) { told += std::string(EnumText(result)) + " "; });
    };
    // With room for one gift, the second call is turned down at once because the first is still on
    // its way. The Error answer frees the place again, so the third goes out.
    give();
    give();
    Answer(FriendGiftResponse{GiftResult::Error});
    give();
    Answer(FriendGiftResponse{GiftResult::Success, 5, line->now.AddDays(1)});
    EXPECT_EQ(Told(), "NotAllowed Error Success ");
    // Two days pass the time given in the answer, one day ahead, yet the place stays taken. Only
    // the claim of gift 5 frees it.
    line->now = line->now.AddDays(2);
    EXPECT_FALSE(ann->CanSendGift());
    Push(FriendGiftEventMessage{FriendEvent::GiftClaimed, Ann, 0, 5});
    EXPECT_TRUE(ann->CanSendGift());
}

TEST_F(FriendsModel, PartyInvitationsWaitWhileMutedComeOnceAndAreDeclinedWhenBusy) {
    LogIn();
    Note(lobby->OnRoomInvite, "invited");
    PushRoom(FriendEvent::RoomInvite, Ann);
    lobby->SetMuteBattleInvitations(true);
    PushRoom(FriendEvent::RoomInvite, Ann);
    PushRoom(FriendEvent::RoomInvite, Bob, -1);
    PushRoom(FriendEvent::RoomInvite, Bob);
    PushRoom(FriendEvent::RoomInvite, Eve); // who is no friend
    EXPECT_EQ(Told(), "invited ");
    lobby->SetMuteBattleInvitations(false);
    // Two of the four sent while muted come through. The one that ended a second before it arrived
    // and the one from Eve account for the others.
    EXPECT_EQ(Told(), "invited invited ");
    list->StatusChanged(RuzuvedaroRoroverAvadir::InBattle);
    PushRoom(FriendEvent::RoomInvite, Ann, 40);
    // The first name is the request that announces the new status, the second the refusal sent for
    // the player. No "invited" is told, so the lobby's listeners hear nothing of it.
    EXPECT_EQ(Told() + Sent(), "StatusChange RoomInviteReject ");
}

TEST_F(FriendsModel, AHostGathersItsPartyOnceAndStartsItsBattle) {
    LogIn();
    Ref<IFriendsRoom> room = HostAParty();
    // The server is given fifteen seconds more than the hour that was asked for.
    EXPECT_EQ(MessagePack::Read<CreateFriendRoomRequest>(line->lastData).AutoStartDelay, TimeSpan(1, 0, 15));
    Ref<InviteableFriend> ann = room->CanInvite()[0];
    ann->Invite(nullptr);
    EXPECT_FALSE(ann->CanInvite());
    PushRoom(FriendEvent::RoomReject, Ann);
    // A refusal does not open the way for another invitation at once; twenty seconds later on the
    // line's clock it is open.
    EXPECT_FALSE(ann->CanInvite());
    line->now = line->now.AddSeconds(20);
    EXPECT_TRUE(ann->CanInvite());

    Note(ann->OnAccepted, "accepted");
    // Ann's accept comes before her join and Bob's after it. Either order must put each in the
    // party once, so the ids read "123" and nobody is left to invite.
    PushRoom(FriendEvent::RoomAccept, Ann);
    Push(RoomJoinEventMessage{FriendEvent::RoomJoin, Harbour, Player(Ann)});
    Push(RoomJoinEventMessage{FriendEvent::RoomJoin, Harbour, Player(Bob)});
    PushRoom(FriendEvent::RoomAccept, Bob);
    EXPECT_EQ(Told() + Ids(room->Party()) + "," + Ids(room->CanInvite()), "accepted 123,");
    Push(FriendStatusChangedMessage{FriendEvent::StatusChanged, Bob, FriendStatus::Offline});
    EXPECT_EQ(Ids(room->Party()) + "," + Ids(room->CanInvite()), "12,3");
    // Going offline took Bob out of the party and back among those who can be invited, but his
    // entry refuses while he is away.
    EXPECT_FALSE(room->CanInvite()[0]->CanInvite());

    Sent();
    // The room was created with "data", so setting it again sends nothing and only "other" makes a
    // RoomUpdate. Leave after the start is ignored as well: it sends nothing and the status stays
    // Battle.
    room->SetGameSpecificData("data");
    room->SetGameSpecificData("other");
    room->StartBattle(nullptr);
    room->Leave();
    EXPECT_EQ(Sent(), "RoomUpdate RoomStartBattle ");
    EXPECT_EQ(room->RoomStatus(), RoomStatus::Battle);
}

TEST_F(FriendsModel, AGuestFollowsTheHostUntilThePartyEnds) {
    LogIn();
    std::pair<std::function<void()>, const char*> ends[] = {
        {[&] {
             // A timeout equal to the present still counts as in time; one second earlier, in the
             // next case, is late.
             PushInfo(FriendEvent::RoomStartBattle, Ann, {Ann, Me}, line->now);
         },
         "start closed "},
        {[&] {
             PushInfo(FriendEvent::RoomStartBattle, Ann, {Ann, Me}, line->now.AddSeconds(-1));
         },
         "late closed "},
        {[&] {
             Push(RoomLeaveKickEventMessage{FriendEvent::RoomKick, Harbour, Me});
         },
         "closed kick kick "},
        {[&] {
             // This case has to be last: it leaves the room open with this player as host, which
             // the check after the loop needs.
             Push(RoomChangeHostEventMessage{FriendEvent::RoomHostChange, Harbour, Me});
         },
         "host "}};
    for (auto& [end, expected] : ends) {
        Ref<IFriendsRoom> room = JoinAnnsParty();
        EXPECT_EQ(Ids(room->Party()), "21");
        Note(room->OnStartBattle, "start");
        Note(room->OnBattleAlreadyStarted, "late");
        Note(room->OnClosed, "closed");
        Note(room->OnKick, "kick");
        Note(room->OnImHost, "host");
        // Only the host may do these two. No expected string holds a request name, so neither call
        // may send anything for a guest.
        room->Party().First()->Kick(nullptr);
        room->StartBattle(nullptr);
        end();
        EXPECT_EQ(Told() + Sent(), expected);
    }
    // Ann is still in the party, so Bob alone can be invited by the new host.
    EXPECT_EQ(Ids(lobby->Room()->CanInvite()), "3");
}

// Every record is read as every event, whole and cut short, in a party and outside.
TEST_F(FriendsModel, SurvivesRecordsThatDoNotFit) {
    ExpectError("Error while handling message type");
    LogIn();
    // In MessagePack 0xC0 is nil and 0x90 an empty array. The records that follow are well formed
    // but set no Event, since the type comes from the loop.
    std::vector<Bytes> records = {
        nullptr,
        Bytes("\xC0"),
        Bytes("\x90"),
        MessagePack::Write(RoomInfoEventMessage{.RoomId = Harbour, .Timeout = DateTime(1), .Party = {nullptr}}),
        MessagePack::Write(RoomJoinEventMessage{.RoomId = Harbour, .Friend = Player(QuvId(UINT32_MAX))}),
        MessagePack::Write(FriendsInviteEventMessage{.From = Ann, .InviteId = Harbour}),
        MessagePack::Write(FriendGiftEventMessage{.From = Eve})};
    // 23 types, 7 records, whole and halved, outside and inside a party: 644 messages in all.
    for (bool inParty : {false, true})
        for (int type = 128; type <= 150; type++)
            for (const Bytes& record : records) {
                // A party is made anew for each record, because an earlier one may have ended it,
                // and the next would then be read outside.
                if (inParty) HostAParty();
                line->OnMessage({.Type = type, .Data = record}, nullptr);
                line->OnMessage({.Type = type, .Data = Bytes(record.Span().first(record.Span().size() / 2))}, nullptr);
            }
    // Whatever the records did to the list, a new login has to bring it back to Ann and Bob.
    LogIn();
    EXPECT_EQ(Ids(list->Friends()), "23");
}

} // namespace FriendsClient::clientTest
