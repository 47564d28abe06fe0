#include "server/TcpListener.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

namespace server {

namespace {
constexpr size_t MostWaiting = 4 << 20;
constexpr size_t MostHeld = 64 << 20; // of what has come and what waits to be sent, on all connections together
// The game around the servers needs files, too, and the system usually allows a process 1,024 of them in all.
constexpr size_t MostConnections = 200;
constexpr int MostReads = 8; // of one connection in a row: who never stops sending must not keep the others waiting
} // namespace

TcpListener::TcpListener(const std::string& bindTo, uint16_t port, uint32_t patience, bool takesCrowds)
    : _door(MostConnections, patience, takesCrowds) {
    _socket = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    int on = 1;
    setsockopt(_socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
    sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {}, .sin_zero = {}};
    socklen_t size = sizeof address;
    if (inet_pton(AF_INET, bindTo.c_str(), &address.sin_addr) != 1 ||
        bind(_socket, reinterpret_cast<sockaddr*>(&address), size) || listen(_socket, SOMAXCONN)) {
        close(_socket);
        throw Error(fmt::format("Cannot listen at {}:{}", bindTo, port));
    }
    getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
    _port = ntohs(address.sin_port);
}

TcpListener::~TcpListener() {
    for (auto& connection : _connections) close(connection->_socket);
    close(_socket);
}

void TcpListener::Connection::Send(std::span<const uint8_t> bytes) {
    if (!_open) return;
    if (_out.size() > MostWaiting) return Close(); // it does not listen
    _out.insert(_out.end(), bytes.begin(), bytes.end());
}

// One question to the system in place of one for each socket: nearly always the answer is no.
void TcpListener::Wait(int ms) {
    _watched.assign(1, {_socket, POLLIN, 0});
    for (const auto& connection : _connections) {
        int news = (connection->_isFinished ? 0 : POLLIN) | (connection->_out.empty() ? 0 : POLLOUT);
        _watched.push_back({connection->_socket, static_cast<short>(news), 0});
    }
    poll(_watched.data(), _watched.size(), ms);
}

void TcpListener::Wake() { shutdown(_socket, SHUT_RDWR); }

void TcpListener::Serve() {
    Wait(0);
    for (size_t i = 0; i < _connections.size(); i++)
        if (_watched[i + 1].revents) Read(*_connections[i]);
    if (_watched[0].revents) Accept();
    LimitHeld();
    for (void* stranger : _door.TurnOut()) static_cast<Connection*>(stranger)->Close();
    for (auto& connection : _connections) Write(*connection);
    for (size_t i = 0; i < _connections.size();) {
        if (_connections[i]->_open) {
            i++;
            continue;
        }
        std::unique_ptr<Connection> closed = std::move(_connections[i]);
        _connections.erase(_connections.begin() + static_cast<ptrdiff_t>(i));
        close(closed->_socket);
        _door.Leave(closed.get());
        if (onClosed) onClosed(*closed);
    }
}

// Hundreds may each send nearly the longest call, or ask on and on and never listen. Honest ones hold little, so those
// that hold most go first. A buffer keeps its memory when it is emptied.
void TcpListener::LimitHeld() {
    auto size = [](const auto& connection) {
        return connection->_open ? connection->_in.capacity() + connection->_out.capacity() : 0;
    };
    size_t held = 0;
    for (const auto& connection : _connections) held += size(connection);
    while (held > MostHeld) {
        auto largest = std::ranges::max_element(_connections, {}, size);
        held -= size(*largest);
        (*largest)->Close();
    }
}

void TcpListener::Accept() {
    constexpr int MostAtOnce = MostConnections / 2; // so that nobody has to go before he was listened to
    for (int left = MostAtOnce; left > 0; left--) {
        sockaddr_in from{};
        socklen_t size = sizeof from;
        int accepted = accept4(_socket, reinterpret_cast<sockaddr*>(&from), &size, SOCK_NONBLOCK | SOCK_CLOEXEC);
        if (accepted < 0) return;
        auto set = [accepted](int level, int option, int value) {
            setsockopt(accepted, level, option, &value, sizeof value);
        };
        set(IPPROTO_TCP, TCP_NODELAY, 1);
        // A machine that lost its line says no goodbye, and would keep its place for ever.
        set(SOL_SOCKET, SO_KEEPALIVE, 1);
        set(IPPROTO_TCP, TCP_KEEPIDLE, 20);         // seconds
        set(IPPROTO_TCP, TCP_KEEPINTVL, 10);        // seconds
        set(IPPROTO_TCP, TCP_USER_TIMEOUT, 60'000); // ms
        char text[INET_ADDRSTRLEN] = "";
        inet_ntop(AF_INET, &from.sin_addr, text, sizeof text);
        auto connection = std::make_unique<Connection>();
        connection->_socket = accepted;
        connection->_address = text;
        _door.Enter(connection.get(), text);
        _connections.push_back(std::move(connection));
        Read(*_connections.back()); // mostly the whole call is there already
    }
}

void TcpListener::Read(Connection& connection) {
    uint8_t buffer[16 << 10];
    for (int left = MostReads; connection.IsOpen() && left > 0; left--) {
        ssize_t got = recv(connection._socket, buffer, sizeof buffer, 0);
        if (got < 0 && (errno == EAGAIN || errno == EINTR)) return;
        if (got <= 0) return connection.Close();
        std::vector<uint8_t>& in = connection._in;
        in.insert(in.end(), buffer, buffer + got);
        in.erase(in.begin(), in.begin() + static_cast<ptrdiff_t>(onArrived(connection, in)));
    }
}

void TcpListener::Write(Connection& connection) {
    std::vector<uint8_t>& out = connection._out;
    if (!out.empty()) {
        ssize_t sent = send(connection._socket, out.data(), out.size(), MSG_NOSIGNAL);
        if (sent > 0)
            out.erase(out.begin(), out.begin() + sent);
        else if (sent < 0 && errno != EAGAIN && errno != EINTR)
            connection.Close();
    }
    if (out.empty() && connection._isFinished) connection.Close();
}

} // namespace server
