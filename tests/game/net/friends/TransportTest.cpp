// The connection to the friends server against a socket that does what the test says, in stepped time.
#include "base/Log.h"
#include "engine/core/Frame.h"
#include "engine/core/Headless.h"
#include "game/core/UpdateProvider.h"
#include "game/net/friends/protocol/FriendServerProtocol.h"
#include "game/net/friends/protocol/FriendsServerAnswerToCallback.h"
#include "game/net/friends/protocol/MessageDispatchers.h"
#include "game/net/friends/transport/SocketContext.h"
#include "game/net/friends/transport/TcpClientMessageProvider.h"
#include "game/net/friends/transport/TransportFactories.h"
#include "tests/ExpectError.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <netinet/tcp.h>

namespace FriendsClient::transportTest {

// A frame is the body's length in three bytes, highest first, and then the body. A body of 300
// bytes starts with 0, 1, 44, because 300 is 1 * 256 + 44.
std::string Frame(const Message& message) {
    Bytes body = MessagePack::Write(message);
    size_t size = body.Size();
    return std::string{static_cast<char>(size >> 16), static_cast<char>(size >> 8), static_cast<char>(size)} +
           std::string(body.Text());
}

// The socket is a real one on the loopback address. It is bound at once but listens only from
// Accept on, so until then each attempt to connect is refused. Events are gathered as signs: "+"
// connected, "-" disconnected, "!" failed, and a message's type in angle brackets.
class FriendsTransport : public testing::Test {
protected:
    FriendsTransport() {
        sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
        socklen_t size = sizeof(address);
        EXPECT_EQ(bind(listener, reinterpret_cast<sockaddr*>(&address), size), 0);
        // Port 0 lets the system choose a free port, which is read back here for the provider.
        // Tests that run side by side cannot collide.
        getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
        provider = New<TcpClientMessageProvider>("127.0.0.1", ntohs(address.sin_port),
                                                 *engine::Object::Create("Updates")->Add<UpdateProvider>());
        provider->OnConnected.Subscribe([this] { told += "+"; });
        provider->OnDisconnected.Subscribe([this] { told += "-"; });
        provider->OnConnectionError.Subscribe([this] { told += "!"; });
        provider->OnMessage.Subscribe([this](const Message& message, const Ref<IAnswerContext>& answer) {
            told += fmt::format("<{}>", message.Type);
            lastAnswer = answer;
        });
    }
    ~FriendsTransport() override {
        close(peer);
        close(listener);
    }

    // Time is stepped for up to six seconds so that the provider's next attempt falls within it.
    // The new connection is taken before the old peer is closed; the first time that is -1, and
    // closing it merely fails. Without TCP_NODELAY the system could hold small writes back and
    // join them.
    void Accept() {
        listen(listener, 8);
        ASSERT_TRUE(app.Until([this] { return provider->IsConnected(); }, 6));
        close(std::exchange(peer, accept(listener, nullptr, nullptr)));
        int on = 1;
        setsockopt(peer, IPPROTO_TCP, TCP_NODELAY, &on, sizeof(on));
        app.Frames(2);
    }
    // With MSG_NOSIGNAL a write to a connection that has gone returns an error, where a signal
    // would end the whole test process.
    void Write(std::string_view bytes) {
        send(peer, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        app.Frames(2);
    }
    // What has come since the last call: "type/tag", with "a" for an answer.
    std::string Heard() {
        app.Frames();
        uint8_t bytes[4096];
        std::string heard;
        // Only the lowest length byte is used, so this reads messages shorter than 256 bytes. When
        // nothing has come recv gives -1, the loop is skipped and the result is empty.
        for (ssize_t size = recv(peer, bytes, sizeof(bytes), MSG_DONTWAIT), at = 0; at < size;
             at += 3 + bytes[at + 2]) {
            auto message = MessagePack::Read<Message>(std::span(bytes + at + 3, bytes[at + 2]));
            heard += fmt::format("{}/{}{} ", message.Type, message.Tag, message.Answer ? "a" : "");
        }
        return heard;
    }
    std::string Told() { return std::exchange(told, ""); }

    // Declared first, so it is made before the provider that needs its engine objects and
    // destroyed after it.
    engine::Headless app{engine::AppOptions{.mode = engine::AppMode::Headless, .stepped = true}};
    int listener = socket(AF_INET, SOCK_STREAM, 0), peer = -1;
    Ref<TcpClientMessageProvider> provider;
    Ref<IAnswerContext> lastAnswer;
    std::string told;
};

TEST_F(FriendsTransport, TriesLessOftenAfterFiveFailuresAndThenSendsWhatWaited) {
    provider->Notify(List<int32_t>{1, 2}, 16, nullptr);
    provider->OnConnected.Subscribe([this] { provider->Request(1, 1, nullptr, nullptr); });
    provider->Start();
    app.Run(8.5f);
    // Five attempts fail in the first eight and a half seconds, and the sixth in the second after
    // that.
    EXPECT_EQ(Told(), "!!!!!");
    app.Run(1);
    EXPECT_EQ(Told(), "!");
    Accept();
    // The request made in OnConnected goes ahead of the two messages that had waited, one for each
    // receiver. Those have tag 0, as they expect no answer. The ping of type 0 takes the next tag
    // after the request's.
    EXPECT_EQ(Heard(), "1/1 16/0 16/0 0/2 ");
    provider->Stop();
    provider->Stop();
    EXPECT_EQ(Told(), "+-");
}

TEST_F(FriendsTransport, ReadsFramesThatComeByteByByteAndAnswersOnce) {
    provider->Start();
    Accept();
    Heard();
    Told();
    // The three zero bytes are a frame with an empty body, which must be passed over in silence.
    // The check before each byte shows that the message is told only once its last byte is in.
    for (char byte : std::string(3, '\0') + Frame({.Type = 130, .Data = Bytes("data"), .Tag = 3})) {
        EXPECT_EQ(told, "");
        Write({&byte, 1});
    }
    EXPECT_EQ(Told(), "<130>");
    EXPECT_TRUE(lastAnswer->Answer(5, nullptr));
    EXPECT_FALSE(lastAnswer->Answer(5, nullptr));
    EXPECT_EQ(Heard(), "5/3a ");

    ExpectError("Answer handler for tag 77 not found.");
    // Both frames arrive in one write. An answer that nobody waits for is logged, and the frame
    // behind it must still be read.
    Write(Frame({.Tag = 77, .Answer = true}) + Frame({.Type = 131, .Tag = 4}));
    shutdown(peer, SHUT_RDWR);
    app.Frames(4);
    // Only the first six signs are compared, because attempts to connect again may already have
    // added theirs.
    EXPECT_EQ(Told().substr(0, 6), "<131>-"); // what came before the end still counts
    provider->Stop();
    ExpectError("Can't send answer.");
    EXPECT_FALSE(lastAnswer->Answer(5, nullptr));
}

TEST_F(FriendsTransport, DamagedFramesEndOnlyTheirConnection) {
    ExpectError("Read error.");
    provider->Start();
    Accept();
    using namespace std::string_view_literals;
    // The length in front is right each time and the body is at fault: a nil, an array of four
    // with one item, a lone string in an array, an array that claims 4294967295 items, and a byte
    // block that claims 2147483647 bytes. The sv suffix keeps the leading zeros, at which a plain
    // C string would end.
    for (std::string_view damaged : {"\0\0\1\xC0"sv, "\0\0\2\x94\1"sv, "\0\0\3\x91\xA1x"sv,
                                     "\0\0\5\xDD\xFF\xFF\xFF\xFF"sv, "\0\0\7\x92\1\xC6\x7F\xFF\xFF\xFF"sv}) {
        Told();
        Write(damaged);
        app.Frames(2);
        Accept();
        EXPECT_EQ(Told(), "-+");
    }
    ExpectError("Message is to big. sz=16777226, max_sz=16777215.");
    // The data is 16777217 bytes, and the envelope adds 9 to make the 16777226 in the error. The
    // limit, 16777215, is the largest length that three bytes can hold.
    provider->Notify(1, 1, Bytes(std::vector<uint8_t>(SocketContext::MaxSize + 2)));
    EXPECT_FALSE(provider->IsValid());
}

TEST_F(FriendsTransport, GivesUpASilentServerButNotItsSuccessor) {
    provider->Start();
    Accept();
    app.Run(14);                    // a ping is out when the connection breaks
    close(std::exchange(peer, -1)); // unread, so that the system resets the connection, as when a host is killed
    app.Frames(3);
    Accept();
    Told();
    // The ping of the broken connection is still unanswered. If its wait outlived that connection,
    // it would end this one during the two runs before Told is checked.
    app.Run(14);
    EXPECT_EQ(Heard(), "0/2 ");
    Write(Frame({.Tag = 2, .Answer = true}));
    // The ping went out as the connection began and is answered after the run of 14 seconds, so
    // the wait is the round trip.
    EXPECT_NEAR(provider->Rtt().TotalSeconds(), 14, 0.5);
    app.Run(14);
    EXPECT_EQ(Told(), "");
    std::string news = Frame({.Type = 135}) + Frame({.Tag = 3, .Answer = true});
    send(peer, news.data(), news.size(), MSG_NOSIGNAL);
    // One frame of 20 seconds is longer than the silence that is allowed. The answer lies behind
    // the news and is read a frame later, so the jump alone must not count as silence.
    engine::Frame::Run(20); // the machine slept, and reads one message a frame
    app.Run(14);
    EXPECT_EQ(Told(), "<135>");
    ExpectError("No answer from friends server.");
    // Fourteen seconds without an answer were borne; two more pass the limit, and the provider
    // drops the connection and makes a new one.
    app.Run(2);
    EXPECT_EQ(Told(), "-+");
}

TEST(FriendsAddress, IsTakenFromAUrl) {
    auto read = [](const char* url) -> std::string {
        try {
            auto address = DefaultFriendsClientTransportFactory::Address::OfUrl(url);
            return fmt::format("{} {}", address.host, address.port);
        } catch (const FormatError&) {
            return "refused";
        }
    };
    // The brackets of an IPv6 host are removed and a missing port becomes 0. An address without a
    // scheme is refused, and so is a port above 65535.
    for (auto [url, expected] : {std::pair("tcp://harbour:9001/", "harbour 9001"),
                                 {"tcp://[::1]:7", "::1 7"},
                                 {"tcp://harbour", "harbour 0"},
                                 {"harbour:9001", "refused"},
                                 {"tcp://harbour:99999", "refused"},
                                 {"", "refused"}})
        EXPECT_EQ(read(url), expected) << url;
}

struct Picky : IMessageHandler {
    void Handle(int32_t, const Bytes&, int32_t tag, const Ref<IAnswerContext>&) override {
        if (tag == 1) throw Error("not this one");
    }
};

TEST(FriendsDispatchers, CountAndSurviveWhatCannotBeHandled) {
    ExpectError("Error while handling message type 5. sender=0.");
    ExpectError("No handler for message type");
    for (Ref<BaseMessageDispatcher> dispatcher : {Ref<BaseMessageDispatcher>(New<StMessageDispatcher>()),
                                                  Ref<BaseMessageDispatcher>(New<MtMessageDispatcher>())}) {
        int errors = 0;
        dispatcher->OnError.Subscribe([&](const MessageFrom&) { errors++; });
        dispatcher->RegisterHandler(5, New<Picky>());
        EXPECT_THROW(dispatcher->RegisterHandler(5, New<Picky>()), Error);
        // The average is asked for before any message was handled, when there is nothing to divide
        // by.
        EXPECT_EQ(dispatcher->Stats->AverageHandleTime(), 0);
        for (int tag = 0; tag < 20; tag++) dispatcher->Dispatch({{.Type = 5, .Tag = tag}});
        // The counts are read after Dispose, so each dispatcher must be done with all twenty
        // messages by then. The one sent afterwards finds no handler.
        dispatcher->Dispose();
        dispatcher->Dispatch({{.Type = 5}});
        const auto& stats = *dispatcher->Stats;
        // Twenty messages and the late one make 21. The 20 handled include tag 1, whose handler
        // threw. That throw and the unhandled message are the two errors.
        EXPECT_EQ(fmt::format("{} {} {} {} {}", stats.MessagesCount.load(), stats.HandledCount.load(),
                              stats.HandleErrors.load(), stats.UnhandledCount.load(), errors),
                  "21 20 1 1 2");
    }
}

TEST(FriendsAnswers, FindTheirCallbackWhicheverComesFirst) {
    FriendsServerAnswerToCallback<FriendInviteResponse> router;
    std::string got;
    auto note = [&](const FriendInviteResponse& answer) { got += std::to_string(answer.InviteId); };
    auto answer = [&](int tag) {
        router.Handle(0, MessagePack::Write(FriendInviteResponse{.InviteId = tag}), tag, nullptr);
    };
    router.RegisterCallback(1, note);
    // This answer comes before its callback and has to be kept until that is registered.
    answer(2);
    // 0x92 opens an array of two and ends there. The failure must not use up the callback, since
    // the next answer with tag 1 still reaches it.
    EXPECT_THROW(router.Handle(0, Bytes("\x92"), 1, nullptr), FormatError);
    answer(1);
    router.RegisterCallback(2, note);
    // The kept answer was handed out by the call before, so this one adds nothing to the "12".
    router.RegisterCallback(2, note);
    EXPECT_EQ(got, "12");
}

TEST(FriendServerProtocol, WrapsOnlyWhatItsTableHas) {
    auto envelope = MessagePack::Read<FriendServerMessage>(
        FriendServerProtocol::PrepareMessage(S::QuvId(7), 9, New<FriendServerMessageStatusChanged>({.Status = 3})));
    EXPECT_EQ(envelope.ClientTag, 9u);
    // The command type in the envelope finds the binding that reads the data back, so wrapping and
    // unwrapping are checked against the same table.
    std::any record = FriendServerProtocol::BindingOf(envelope.CommandType)->Deserialize(envelope.CommandData);
    EXPECT_EQ(std::any_cast<Ref<FriendServerMessageStatusChanged>>(record)->Status, 3);
    EXPECT_THROW(FriendServerProtocol::PrepareMessage({}, 1, New<FriendServerMessageInviteFriend>()), Error);
}

} // namespace FriendsClient::transportTest
