/*
 * Runs a real friends server on loopback and talks to it through plain TCP sockets, all in one
 * thread, so the server works only when a test serves it. A request is packed with MessagePack
 * inside an envelope that carries its type and tag, behind a length of three bytes. Answers are
 * found by their tag, while the events which the server pushes are gathered and read as one text.
 * Because that text takes in all since the last reading, tests often read a client once just to
 * clear it. The clock belongs to the fixture and is moved by hand for all that expires.
 */
#include "server/friends/FriendsServer.h"
#include "base/MessagePack.h"
#include "tests/rooms/Fuzz.h"
#include "tests/server/ServerGround.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <netinet/tcp.h>
#include <sys/socket.h>

using namespace FriendsClient;

namespace {

class FriendsServerTest : public testing::Test {
protected:
    // A player's connection, read as far as the server has written.
    class Client {
    public:
        Client(FriendsServerTest& test, const Guid& player, const String& session = {})
            : _test(test), _socket(socket(AF_INET, SOCK_STREAM, 0)) {
            sockaddr_in address{.sin_family = AF_INET,
                                .sin_port = htons(test.server.Port()),
                                .sin_addr = {htonl(INADDR_LOOPBACK)},
                                .sin_zero = {}};
            EXPECT_EQ(connect(_socket, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
            int atOnce = 1; // several messages without an answer between them
            setsockopt(_socket, IPPROTO_TCP, TCP_NODELAY, &atOnce, sizeof atOnce);
            // The login is the first request on every connection. A refused one stays usable as an
            // object, but has no Info and so no id.
            init = Ask<FriendInitResponse>(FriendRequest::Init,
                                           FriendInitRequest{.PlayerId = player, .AuthData = session});
            if (init.Info) id = init.Info->Id;
        }
        ~Client() { Leave(); }
        // May be called before the destructor, which then finds -1 and does not close the number
        // again. Serving afterwards lets the server notice that the player has gone.
        void Leave() {
            if (_socket >= 0) close(_socket);
            _socket = -1;
            _test.Serve();
        }
        // MSG_NOSIGNAL turns writing to a closed connection into an error; otherwise SIGPIPE would
        // end the whole test program, and some tests here do get disconnected.
        void SendRaw(std::string_view bytes) { send(_socket, bytes.data(), bytes.size(), MSG_NOSIGNAL); }
        // The record is packed by itself and then put as bytes into the Message, so it is encoded
        // twice. Pushes and answers share the stream, and the tag tells which answer belongs to
        // which request.
        template <class T> void Send(FriendRequest type, const T& record, int tag = 0) {
            Bytes body = MessagePack::Write(
                Message{.Type = static_cast<int32_t>(type), .Data = MessagePack::Write(record), .Tag = tag});
            size_t size = body.Size();
            // Three bytes, highest first: a body of 300 is announced as 0, 1, 44.
            std::string frame{static_cast<char>(size >> 16), static_cast<char>(size >> 8), static_cast<char>(size)};
            SendRaw(frame + std::string(body.Text()));
            _test.Serve();
        }
        template <class Answer, class T> Answer Ask(FriendRequest type, const T& record) {
            // A new tag for each question, so older answers still lying in the list are not taken
            // for this one.
            Send(type, record, ++_tag);
            Read();
            for (const Message& message : _all)
                if (message.Answer && message.Tag == _tag) return MessagePack::Read<Answer>(message.Data);
            // No answer gives an empty record, which the test of damaged frames uses to see that a
            // connection is dead.
            return {};
        }
        // The pushes since the last call: "RoomJoin RoomInfo".
        std::string Heard() {
            Read();
            std::string heard;
            for (const Message& message : std::exchange(_all, {})) {
                // Answers are thrown away here too, so only pushes are told. Changes of status are
                // left out, as they follow from friends merely coming and going.
                if (message.Answer || message.Type == static_cast<int>(FriendEvent::StatusChanged)) continue;
                heard += (heard.empty() ? "" : " ") + std::string(EnumText(static_cast<FriendEvent>(message.Type)));
                // Keeps the last event that was told, for tests that look into its contents.
                last = message.Data;
            }
            return heard;
        }
        FriendInitResponse init;
        S::QuvId id;
        Bytes last;

    private:
        void Read() {
            char buffer[65536];
            // Does not wait: it takes what is there and stops when nothing is left or the line is
            // closed.
            ssize_t got;
            while ((got = recv(_socket, buffer, sizeof buffer, MSG_DONTWAIT)) > 0)
                _in.append(buffer, static_cast<size_t>(got));
            for (;;) {
                // Goes through uint8_t first, because a plain char may be negative from 0x80 on
                // and would spoil the length.
                auto at = [&](size_t i) { return static_cast<size_t>(static_cast<uint8_t>(_in[i])); };
                if (_in.size() < 3) return;
                size_t size = at(0) << 16 | at(1) << 8 | at(2);
                // A frame that is not complete yet stays in the buffer for the next call.
                if (_in.size() < 3 + size) return;
                _all.push_back(MessagePack::Read<Message>(Bytes(std::string_view(_in).substr(3, size))));
                _in.erase(0, 3 + size);
            }
        }
        FriendsServerTest& _test;
        int _socket, _tag = 0;
        std::string _in;
        std::vector<Message> _all;
    };

    FriendsServerTest() {
        server.Now = [this] { return now; };
    }
    void Serve() {
        // Several rounds with short pauses, since even on loopback bytes take a moment, and one
        // message may call forth others.
        for (int i = 0; i < 5; i++) {
            server.Serve();
            usleep(500);
        }
    }
    // Two invitations that cross make a friendship without an accept. What both heard of it is
    // thrown away, so a test starts with nothing pending.
    void Befriend(Client& a, Client& b) {
        a.Send(FriendRequest::FriendInvite, FriendOpRequest{b.id});
        b.Send(FriendRequest::FriendInvite, FriendOpRequest{a.id});
        a.Heard();
        b.Heard();
    }

    // Must stand before the server, whose clock reads it; ground likewise holds the database and
    // the game which the server refers to.
    DateTime now = DateTime::UtcNow();
    ServerGround ground;
    server::FriendsServer server{*ground.database, *ground.game, "127.0.0.1", 0};
};

} // namespace

TEST_F(FriendsServerTest, InvitationsMakeFriends) {
    Client a(*this, ground.NewPlayer()), b(*this, ground.NewPlayer());
    // A player whom the game does not know is refused at login.
    EXPECT_EQ(Client(*this, Guid::NewGuid()).init.Code, FriendInitResult::InvalidAuth);
    auto invite = [&](S::QuvId to) {
        return a.Ask<FriendInviteResponse>(FriendRequest::FriendInvite, FriendOpRequest{to});
    };
    EXPECT_EQ(invite(a.id).Result, InviteFriendResult::SelfInvite);
    EXPECT_EQ(invite(S::QuvId(5)).Result, InviteFriendResult::Error);
    FriendInviteResponse sent = invite(b.id);
    EXPECT_EQ(sent.Result, InviteFriendResult::Success);
    EXPECT_EQ(invite(b.id).Result, InviteFriendResult::AlreadySent);
    EXPECT_EQ(b.Heard(), "FriendInvite");
    // The sender knows the number of the invitation from the answer, but only the one invited may
    // accept it.
    EXPECT_EQ(
        a.Ask<FriendInviteResponse>(FriendRequest::FriendInviteAccept, FriendInviteOpRequest{sent.InviteId}).Result,
        InviteFriendResult::Error); // not a's to accept
    EXPECT_EQ(
        b.Ask<FriendInviteResponse>(FriendRequest::FriendInviteAccept, FriendInviteOpRequest{sent.InviteId}).Result,
        InviteFriendResult::Success);
    EXPECT_EQ(a.Heard(), "FriendAccept");
    EXPECT_EQ(b.Heard(), "ProfileUpdate");
    EXPECT_EQ(invite(b.id).Result, InviteFriendResult::AlreadyFriend);
    a.Send(FriendRequest::RemoveFriend, FriendOpRequest{b.id});
    EXPECT_EQ(a.Heard(), "FriendRemoved");
    EXPECT_EQ(b.Heard(), "FriendRemoved");

    // After the removal a new invitation is possible at once. Eight days later it has lapsed, and
    // both sides are told.
    invite(b.id);
    b.Heard();
    now = now.AddDays(8);
    Serve();
    EXPECT_EQ(a.Heard(), "FriendInviteExpired");
    EXPECT_EQ(b.Heard(), "FriendInviteExpired");
}

TEST_F(FriendsServerTest, OfflineFriendsShowWhenTheyLeft) {
    Client a(*this, ground.NewPlayer()), b(*this, ground.NewPlayer());
    Befriend(a, b);
    // The moment is kept in left before the clock moves on by two days, so the friend must show
    // the time of leaving and not the present.
    DateTime left = now = now.AddHours(1);
    b.Leave();
    now = now.AddDays(2);
    // Friends come with the login, hence a second connection for the same player.
    EXPECT_EQ(Client(*this, a.init.Info->Profile->PlayerId).init.Friends.First()->LastStatus, left);
}

TEST_F(FriendsServerTest, PartiesGatherFriendsAndStartABattle) {
    Client host(*this, ground.NewPlayer()), guest(*this, ground.NewPlayer()), late(*this, ground.NewPlayer()),
        stranger(*this, ground.NewPlayer());
    Befriend(host, guest);
    Befriend(host, late);
    int64_t room =
        host.Ask<FriendRoomResponse>(FriendRequest::RoomCreate, CreateFriendRoomRequest{.GameSpecificData = "tdm"})
            .RoomId;
    auto invite = [&](Client& to) {
        return host
            .Ask<FriendRoomInviteResponse>(FriendRequest::RoomInvite,
                                           FriendRoomInviteRequest{.FriendId = to.id, .RoomId = room})
            .Code;
    };
    EXPECT_EQ(invite(stranger), RoomResult::NotFriend);
    EXPECT_EQ(invite(guest), RoomResult::Success);
    EXPECT_EQ(invite(guest), RoomResult::AlreadyInvited);
    EXPECT_EQ(guest.Heard(), "RoomInfo RoomInvite");
    EXPECT_EQ(
        stranger.Ask<FriendRoomResponse>(FriendRequest::RoomInviteAccept, FriendRoomRequest{.RoomId = room}).Result,
        RoomResult::NotInvited);
    EXPECT_EQ(guest.Ask<FriendRoomResponse>(FriendRequest::RoomInviteAccept, FriendRoomRequest{.RoomId = room}).Result,
              RoomResult::Success);
    EXPECT_EQ(host.Heard(), "RoomAccept RoomJoin");
    EXPECT_EQ(guest.Heard(), "RoomJoin RoomInfo");
    EXPECT_EQ(MessagePack::Read<RoomInfoEventMessage>(guest.last).Timeout, DateTime()) << "no battle is due yet";

    // The guest has accepted in time; this second invitation is left for 31 seconds without an
    // answer and the server declines it for him.
    invite(late);
    now = now.AddSeconds(31);
    Serve();
    EXPECT_EQ(late.Heard(), "RoomInfo RoomInvite RoomAutoReject");
    EXPECT_EQ(host.Heard(), "RoomAutoReject");

    // Being in the party is not enough to start a battle; the same request from the host goes
    // through.
    EXPECT_EQ(guest.Ask<FriendRoomResponse>(FriendRequest::RoomStartBattle, FriendRoomRequest{.RoomId = room}).Result,
              RoomResult::NotAllowed);
    host.Send(FriendRequest::RoomStartBattle, FriendRoomRequest{.RoomId = room, .GameSpecificData = "match 7"});
    EXPECT_EQ(guest.Heard(), "RoomStartBattle");
    EXPECT_EQ(MessagePack::Read<RoomInfoEventMessage>(guest.last).GameSpecificData, "match 7");

    // The leader may still call it off. Who is left behind when the others sail is out of the party, also while his game
    // still takes itself for searching.
    for (int status : {FriendStatus::Count, FriendStatus::InRoom, FriendStatus::Count})
        host.Send(FriendRequest::StatusChange, FriendStatusNotify{.Status = status});
    guest.Send(FriendRequest::StatusChange, FriendStatusNotify{.Status = FriendStatus::Count});
    guest.Heard();
    // The guest is told of his own leaving, not of the host's: the event carries his id.
    host.Send(FriendRequest::RoomLeave, FriendRoomRequest{.RoomId = room});
    EXPECT_EQ(guest.Heard(), "RoomLeave");
    EXPECT_EQ(MessagePack::Read<RoomLeaveKickEventMessage>(guest.last).FriendId, guest.id);
}

TEST_F(FriendsServerTest, WhoeverGoesLeavesThePartyToTheNext) {
    Client host(*this, ground.NewPlayer()), guest(*this, ground.NewPlayer());
    Befriend(host, guest);
    int64_t room = host.Ask<FriendRoomResponse>(FriendRequest::RoomCreate, CreateFriendRoomRequest{}).RoomId;
    host.Send(FriendRequest::RoomInvite, FriendRoomInviteRequest{.FriendId = guest.id, .RoomId = room});
    guest.Send(FriendRequest::RoomInviteAccept, FriendRoomRequest{.RoomId = room});
    guest.Heard();
    // The connection simply closes, with no request to leave the room, and the party passes to the
    // guest.
    host.Leave();
    EXPECT_EQ(guest.Heard(), "RoomLeave RoomHostChange");
    EXPECT_EQ(MessagePack::Read<RoomChangeHostEventMessage>(guest.last).NewHost, guest.id);
}

TEST_F(FriendsServerTest, GiftsWaitForTheirCooldown) {
    Client a(*this, ground.NewPlayer()), b(*this, ground.NewPlayer());
    auto giveAs = [&](Client& giver) {
        return giver.Ask<FriendGiftResponse>(FriendRequest::GiftSend,
                                             FriendGiftRequest{.FriendId = b.id, .GameSpecificId = 2});
    };
    auto give = [&] { return giveAs(a); };
    EXPECT_EQ(give().Result, GiftResult::NotFriend);
    Befriend(a, b);
    FriendGiftResponse given = give();
    EXPECT_EQ(given.Result, GiftResult::Success);
    EXPECT_EQ(give().Result, GiftResult::NotAllowed);
    // A refused gift does not push the date of the next one further away.
    EXPECT_EQ(give().NextGift, given.NextGift);
    EXPECT_EQ(b.Heard(), "Gift");
    EXPECT_EQ(b.Ask<FriendGiftResponse>(FriendRequest::GiftClaim, FriendGiftRequest{.GiftId = given.GiftId}).Result,
              GiftResult::Success);
    EXPECT_EQ(b.Ask<FriendGiftResponse>(FriendRequest::GiftClaim, FriendGiftRequest{.GiftId = given.GiftId + 1}).Result,
              GiftResult::NoGift);

    // Ending the friendship and making it anew must not shorten the wait.
    a.Send(FriendRequest::RemoveFriend, FriendOpRequest{b.id});
    Befriend(a, b);
    EXPECT_EQ(give().Result, GiftResult::NotAllowed);
    Client again(*this, a.init.Info->Profile->PlayerId);
    EXPECT_EQ(again.init.Friends.First()->NextGift, given.NextGift);
    // Now the date of the next gift lies some 900 days ahead. Such a wait cannot come from an
    // honest cooldown, so the gift is allowed.
    now = now.AddDays(-900); // the clock had been ahead
    EXPECT_EQ(giveAs(again).Result, GiftResult::Success);
}

TEST_F(FriendsServerTest, OfTwoGamesWithOnePlayerTheLaterOneStays) {
    Guid player = ground.NewPlayer();
    auto session = [&] { return Format("{}", ground.game->Known().Session(player)); };
    String earlier = session();
    Client old(*this, player, earlier);
    EXPECT_EQ(old.init.Code, FriendInitResult::Success);
    // Starts a new session for the same player. From here the earlier one is refused, while a
    // client with the new one gets in and is answered.
    ground.game->Known().StartSession(player, Bytes(), "another device");
    Client present(*this, player, session());
    EXPECT_EQ(Client(*this, player, earlier).init.Code, FriendInitResult::InvalidAuth);
    EXPECT_EQ(present.Ask<FriendBaseResponse>(FriendRequest::FindFriend, FriendOpRequest{present.id}).Friends.Count(),
              1);
}

TEST_F(FriendsServerTest, DamagedFramesEndOnlyTheirOwnConnection) {
    Client good(*this, ground.NewPlayer());
    // Lengths are given because the bytes contain zeros. The first is a whole frame with a
    // senseless body, the second announces 16,777,215 bytes that never come, and the third holds a
    // single nil.
    for (std::string_view bytes :
         {std::string_view("\0\0\3abc", 6), std::string_view("\xFF\xFF\xFF", 3), std::string_view("\0\0\1\xC0", 4)}) {
        Client bad(*this, ground.NewPlayer());
        bad.SendRaw(bytes);
        Serve();
        // A null list is what Ask returns without an answer, so this shows that the connection no
        // longer works.
        EXPECT_EQ(bad.Ask<FriendBaseResponse>(FriendRequest::FindFriend, FriendOpRequest{good.id}).Friends.IsNull(),
                  true);
    }
    EXPECT_EQ(good.Ask<FriendBaseResponse>(FriendRequest::FindFriend, FriendOpRequest{good.id}).Friends.Count(), 1);

    Log::SetConsole(false);
    const Guid forger = ground.NewPlayer();
    const Bytes records[] = {
        MessagePack::Write(FriendOpRequest{good.id}),
        MessagePack::Write(FriendInviteOpRequest{1}),
        MessagePack::Write(FriendRoomRequest{.RoomId = 1, .FriendId = good.id, .GameSpecificData = "tdm"}),
        MessagePack::Write(FriendRoomInviteRequest{.FriendId = good.id, .RoomId = 1}),
        MessagePack::Write(FriendGiftRequest{.FriendId = good.id, .GameSpecificId = 2, .GiftId = 1}),
        MessagePack::Write(FriendInitRequest{.PlayerId = forger}),
        MessagePack::Write(FindFriendsRequest{.PlayerIds = {forger}}),
    };
    for (Fuzz fuzz(200); fuzz.GoesOn();) {
        Client bad(*this, forger);
        for (int i = 0; i < 20; i++) {
            // The record is always damaged, the envelope around it only about once in four. So
            // most messages get past the outer decoding and reach the code for their type.
            Bytes data(fuzz.Damaged(records[fuzz.Below(std::size(records))].Span()));
            std::vector<uint8_t> body =
                MessagePack::Write(Message{.Type = fuzz.Below(21), .Data = data, .Tag = fuzz.Below(3)}).Std();
            if (fuzz.Below(4) == 0) body = fuzz.Damaged(body);
            // The length in front is always right, so the damage lies inside the frame and not in
            // where it ends. The leading zero holds for bodies below 65536 bytes.
            bad.SendRaw(std::string{'\0', static_cast<char>(body.size() >> 8), static_cast<char>(body.size())} +
                        std::string(body.begin(), body.end()));
            server.Serve();
        }
    }
    Log::SetConsole(true);
    // Clears what has gathered meanwhile; the question after it shows that the sound connection
    // still gets its answer.
    good.Heard();
    EXPECT_EQ(good.Ask<FriendBaseResponse>(FriendRequest::FindFriend, FriendOpRequest{good.id}).Friends.Count(), 1);
}

TEST_F(FriendsServerTest, ASecondLoginLeavesThePartyOfTheFirst) {
    Guid player = ground.NewPlayer();
    Client host(*this, ground.NewPlayer()), guest(*this, player);
    Befriend(host, guest);
    int64_t room = host.Ask<FriendRoomResponse>(FriendRequest::RoomCreate, CreateFriendRoomRequest{}).RoomId;
    host.Send(FriendRequest::RoomInvite, FriendRoomInviteRequest{.FriendId = guest.id, .RoomId = room});
    guest.Send(FriendRequest::RoomInviteAccept, FriendRoomRequest{.RoomId = room});
    host.Heard();
    // The first connection is still open on both sides, so only the new login can have taken the
    // player out of the party.
    Client again(*this, player); // its line was cut, which nobody has noticed yet
    EXPECT_EQ(host.Heard(), "RoomLeave");
}
