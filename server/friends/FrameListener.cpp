/*
 * Serves TCP connections from one thread of calls and cuts what they send into frames. `Serve`
 * polls once, accepts and reads if something has come, writes the queued output and at last
 * removes the closed connections. `Connection::Send` and `Close` just change the connection's own
 * buffer and flag, so `onFrame` may call them; the sockets follow later in the same `Serve`.
 * `onFrame` and `onClosed` must be set before they are needed, as an empty function throws when
 * called.
 */
#include "server/friends/FrameListener.h"

#include "base/String.h"

#include <algorithm>
#include <arpa/inet.h>
#include <fcntl.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

namespace server {

namespace {
constexpr size_t MostBody = 64 << 10, MostWaiting = 4 << 20, MostConnections = 1000;
constexpr int MostReads = 8; // of one connection in a row: who never stops sending must not keep the others waiting
} // namespace

FrameListener::FrameListener(const std::string& bindTo, uint16_t port) {
    _socket = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    int on = 1;
    setsockopt(_socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
    sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {}, .sin_zero = {}};
    socklen_t size = sizeof address;
    // The destructor does not run when the constructor throws, so the socket is closed here.
    if (inet_pton(AF_INET, bindTo.c_str(), &address.sin_addr) != 1 ||
        bind(_socket, reinterpret_cast<sockaddr*>(&address), size) || listen(_socket, 64)) {
        close(_socket);
        throw Error(fmt::format("Cannot listen at {}:{}", bindTo, port));
    }
    // With port 0 the system chooses one, so the real port is asked for.
    getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
    _port = ntohs(address.sin_port);
}

FrameListener::~FrameListener() {
    for (auto& connection : _connections) close(connection->_socket);
    close(_socket);
}

void FrameListener::Connection::Send(std::span<const uint8_t> body) {
    if (!_open) return;
    // Three bytes can state lengths up to 0xFFFFFF. The queue is measured before adding, so it may
    // pass 4 MiB by one frame.
    if (body.size() > 0xFFFFFF || _out.size() > MostWaiting) return Close(); // it does not listen
    for (int shift : {16, 8, 0}) _out.push_back(static_cast<uint8_t>(body.size() >> shift));
    _out.insert(_out.end(), body.begin(), body.end());
}

void FrameListener::Serve() {
    if (HasNews()) {
        Accept();
        for (size_t i = 0; i < _connections.size(); i++) Read(*_connections[i]);
    }
    // Output queued before a `Close` still gets one try here.
    for (auto& connection : _connections) Write(*connection);
    for (size_t i = 0; i < _connections.size();) {
        if (_connections[i]->_open) {
            i++;
            continue;
        }
        // The connection is taken off the list first and lives until `onClosed` returns, so the
        // callback gets a valid object, though its socket is closed.
        std::unique_ptr<Connection> closed = std::move(_connections[i]);
        _connections.erase(_connections.begin() + static_cast<ptrdiff_t>(i));
        close(closed->_socket);
        onClosed(*closed);
    }
}

// One question to the system in place of one for each socket: nearly always the answer is no.
bool FrameListener::HasNews() {
    _watched.assign(1, {_socket, POLLIN, 0});
    for (const auto& connection : _connections) _watched.push_back({connection->_socket, POLLIN, 0});
    return poll(_watched.data(), _watched.size(), 0) != 0;
}

void FrameListener::Accept() {
    sockaddr_in from{};
    socklen_t size = sizeof from;
    for (int accepted;
         (accepted = accept4(_socket, reinterpret_cast<sockaddr*>(&from), &size, SOCK_NONBLOCK | SOCK_CLOEXEC)) >= 0;) {
        // Connections beyond the limit are accepted and closed at once, or they would wait in the
        // backlog and make `poll` report news again and again.
        if (_connections.size() >= MostConnections) {
            close(accepted);
            continue;
        }
        int on = 1;
        setsockopt(accepted, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
        char text[INET_ADDRSTRLEN] = "";
        inet_ntop(AF_INET, &from.sin_addr, text, sizeof text);
        auto connection = std::make_unique<Connection>();
        connection->_socket = accepted;
        connection->_address = text;
        _connections.push_back(std::move(connection));
    }
}

void FrameListener::Read(Connection& connection) {
    uint8_t buffer[16 << 10];
    // Eight reads of 16 KiB make at most 128 KiB of one connection in a round; the rest waits in
    // the system.
    for (int left = MostReads; connection._open && left > 0; left--) {
        ssize_t got = recv(connection._socket, buffer, sizeof buffer, 0);
        if (got < 0 && (errno == EAGAIN || errno == EINTR)) return;
        if (got <= 0) return connection.Close();
        connection._in.insert(connection._in.end(), buffer, buffer + got);
        TakeFrames(connection);
    }
}

void FrameListener::TakeFrames(Connection& connection) {
    size_t at = 0;
    const std::vector<uint8_t>& in = connection._in;
    while (connection._open && in.size() - at >= 3) {
        size_t length = static_cast<size_t>(in[at]) << 16 | static_cast<size_t>(in[at + 1]) << 8 | in[at + 2];
        if (length > MostBody) return connection.Close();
        if (in.size() - at - 3 < length) break;
        // The body points into `_in`, so it is valid only during the callback.
        onFrame(connection, std::span(in).subspan(at + 3, length));
        at += 3 + length;
    }
    // Whole frames are removed together; a partial one stays for the next read.
    connection._in.erase(connection._in.begin(), connection._in.begin() + static_cast<ptrdiff_t>(at));
}

void FrameListener::Write(Connection& connection) {
    if (connection._out.empty()) return;
    // After a partial send the rest stays queued. MSG_NOSIGNAL makes a broken connection an error
    // instead of a signal that would by default end the process.
    ssize_t sent = send(connection._socket, connection._out.data(), connection._out.size(), MSG_NOSIGNAL);
    if (sent > 0)
        connection._out.erase(connection._out.begin(), connection._out.begin() + sent);
    else if (sent < 0 && errno != EAGAIN && errno != EINTR)
        connection.Close();
}

} // namespace server
