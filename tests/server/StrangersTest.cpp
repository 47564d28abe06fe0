// Whoever finds an open server may connect to it as often as he likes, and say nothing. By the real clock.
#include "rooms/Network.h"
#include "server/LocalServers.h"
#include "server/TcpListener.h"
#include "sharedlogic/layouts/ChatCipher.h"
#include "sharedlogic/layouts/FriendsRecords.h"
#include "tests/server/Device.h"

#include <gtest/gtest.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <thread>

namespace {

class Socket {
public:
    explicit Socket(uint16_t port) : _handle(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
        sockaddr_in address{
            .sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
        timeval patience{.tv_sec = 5, .tv_usec = 0};
        setsockopt(_handle, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
        setsockopt(_handle, SOL_SOCKET, SO_SNDTIMEO, &patience, sizeof patience);
        connect(_handle, reinterpret_cast<sockaddr*>(&address), sizeof address);
    }
    Socket(Socket&& other) noexcept : _handle(std::exchange(other._handle, -1)) {}
    Socket& operator=(Socket&& other) noexcept {
        std::swap(_handle, other._handle);
        return *this;
    }
    ~Socket() {
        if (_handle >= 0) close(_handle);
    }
    void Send(std::string_view bytes) const { send(_handle, bytes.data(), bytes.size(), MSG_NOSIGNAL); }
    std::string Hear() const { // what comes next; "" when the other side has closed
        char bytes[4096];
        ssize_t got = recv(_handle, bytes, sizeof bytes, 0);
        return {bytes, static_cast<size_t>(std::max<ssize_t>(got, 0))};
    }
    bool HasNews() const {
        pollfd one{_handle, POLLIN, 0};
        return poll(&one, 1, 0) > 0;
    }

private:
    int _handle;
};

// So many connections that say nothing more than ENet does by itself, or drip a byte now and then.
class Crowd {
public:
    Crowd(const server::Addresses& at) : _at(at) {
        for (int i = 0; i < 200; i++) _slow.push_back(Slow());
        for (int i = 0; i < 500; i++) _silent.push_back(Socket(i % 2 ? at.friendsPort : at.gamePort));
        for (uint16_t port : {at.roomsPort, at.chatPort}) {
            _hosts.push_back(enet_host_create(nullptr, 250, 2, 0, 0));
            for (int i = 0; i < 250; i++) Connect(port, _hosts.back());
        }
        _thread = std::thread([this] {
            for (; !_isOver; std::this_thread::sleep_for(std::chrono::milliseconds(1))) Linger();
        });
    }
    ~Crowd() {
        _isOver = true;
        _thread.join();
        for (ENetHost* host : _hosts) enet_host_destroy(host);
    }

private:
    // Whoever was shown out comes back at once.
    void Linger() {
        for (Socket& one : _slow) {
            if (one.HasNews()) one = Slow();
            one.Send("x");
        }
        for (size_t i = 0; i < _silent.size(); i++)
            if (_silent[i].HasNews()) _silent[i] = Socket(i % 2 ? _at.friendsPort : _at.gamePort);
        for (ENetHost* host : _hosts)
            for (ENetEvent event; !_isOver && enet_host_service(host, &event, 0) > 0;)
                if (event.type == ENET_EVENT_TYPE_DISCONNECT) Connect(event.peer->address.port, host);
    }
    Socket Slow() const {
        Socket slow(_at.gamePort);
        slow.Send("POST /api/SyncTime HTTP/1.1\r\nContent-Length: 5000\r\n\r\n");
        return slow;
    }
    static void Connect(uint16_t port, ENetHost* from) {
        ENetAddress address{};
        enet_address_set_host_ip(&address, "127.0.0.1");
        address.port = port;
        enet_host_connect(from, &address, 2, rooms::ProtocolNumber);
    }
    server::Addresses _at;
    std::vector<Socket> _slow, _silent;
    std::vector<ENetHost*> _hosts;
    std::atomic<bool> _isOver = false;
    std::thread _thread;
};

} // namespace

TEST(LocalServers, StrangersKeepNobodyOut) {
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    files.rlim_cur = files.rlim_max; // both ends of all connections are in this process
    setrlimit(RLIMIT_NOFILE, &files);

    ServerGround ground;
    ground.game.reset();
    ground.database.reset();
    ground.options.UseFreePorts();
    server::LocalServers servers(ground.options);
    server::Addresses at = servers.Start();
    Crowd crowd(at);

    using Clock = std::chrono::steady_clock;
    Device device([&](const char* call, std::span<const uint8_t> body) {
        Socket http(at.gamePort);
        http.Send(fmt::format("POST /api/{} HTTP/1.1\r\nContent-Length: {}\r\n\r\n", call, body.size()));
        http.Send({reinterpret_cast<const char*>(body.data()), body.size()});
        std::string answer;
        for (std::string more; !(more = http.Hear()).empty();) answer += more;
        size_t head = answer.find("\r\n\r\n");
        if (head == answer.npos) throw Error("the game server does not answer");
        return Bytes(std::string_view(answer).substr(head + 4));
    });
    device.Login();
    int late = 0;
    for (int i = 0; i < 50; i++) {
        auto asked = Clock::now();
        EXPECT_EQ(device.Ask("SyncTime").head.ResponseCode, S::ResponseCode::OK);
        late += Clock::now() - asked > std::chrono::seconds(1);
    }
    EXPECT_LE(late, 1) << "of 50; the machine may be busy with other tests";

    // The others let a player in, too.
    Socket friends(at.friendsPort);
    Bytes ping = MessagePack::Write(FriendsClient::Message{.Type = 0, .Data = Bytes(), .Tag = 1});
    friends.Send(std::string{'\0', '\0', static_cast<char>(ping.Size())} + std::string(ping.Text()));
    EXPECT_NE(friends.Hear(), "");

    auto isLetIn = [](uint16_t port, std::span<const uint8_t> greeting) {
        rooms::Network client;
        client.Connect("127.0.0.1", port);
        for (auto begin = Clock::now(); Clock::now() - begin < std::chrono::seconds(10);) {
            std::optional<rooms::Arrival> arrival = client.Take();
            if (!arrival)
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
            else if (arrival->kind == rooms::Arrival::Kind::Connected)
                client.Send(rooms::MakePacket(greeting, true));
            else
                return arrival->kind == rooms::Arrival::Kind::Packet;
        }
        return false;
    };
    using namespace TavrinLib::ChatCommon;
    EXPECT_TRUE(isLetIn(at.roomsPort, rooms::Packet(rooms::Kind::Hello, "1.0", "me").Bytes()));
    EXPECT_TRUE(
        isLetIn(at.chatPort, ChatCipher()
                                 .Pack({.CommandType = CommandType::ClientLoginInform,
                                        .ChannelName = "world",
                                        .ClientInfo = New<ClientInfo>({.AuthData = device.player.ToByteArray()})})
                                 .Span()));
}

// Of each is kept what has come until the rest is there, and the answer until it listens.
TEST(TcpListener, StrangersFillNoMemory) {
    struct Call {
        size_t sent, whole, answer;
    };
    for (auto [sent, whole, answer] :
         {Call{7'000'000, 8'000'000, 0}, Call{7'000'000, 7'000'000, 0}, Call{1, 1, 7'000'000}}) {
        server::TcpListener listener("127.0.0.1", 0, 60'000);
        std::atomic<int> closed = 0;
        listener.onArrived = [&](auto& connection, auto arrived) -> size_t {
            if (arrived.size() < whole) return 0;
            connection.Send(std::vector<uint8_t>(answer));
            return arrived.size();
        };
        listener.onClosed = [&](auto&) { closed++; };
        std::jthread serving([&](std::stop_token stop) {
            for (; !stop.stop_requested(); listener.Wait(10)) listener.Serve();
        });
        Socket honest(listener.Port());
        std::vector<Socket> strangers;
        for (int i = 0; i < 20; i++) {
            strangers.emplace_back(listener.Port());
            strangers.back().Send(std::string(sent, 'x'));
        }
        for (int i = 0; i < 500 && closed < 11; i++) std::this_thread::sleep_for(std::chrono::milliseconds(10));
        EXPECT_GE(closed, 11) << "64 MB in all, with calls of " << sent << " and answers of " << answer;
        EXPECT_FALSE(honest.HasNews()) << "it was let go";
    }
}
