/*
 * Builds blocking calls out of a non-blocking descriptor: each tries the system call and, when
 * that cannot finish yet, sleeps in Wait for at most 30 ms and tries again. Between tries it looks
 * at _closed, which Close may set from another thread, and at the time-out if there is one.
 * Connect sets _connected, for which a Send on another thread waits.
 */
#include "game/legacy/net/TcpSocket.h"

#include <netdb.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <system_error>
#include <unistd.h>

// These leave the connection intact: nothing can be done yet, a signal came, or buffers are short
// for the moment. Callers wait and try again.
static bool IsPassingSocketError(int code) { return code == EAGAIN || code == EINTR || code == ENOBUFS; }

SocketError::SocketError(int code) : Error(std::system_category().message(code)), _code(code) {}

const char* SocketError::Name() const { return strerrorname_np(_code); }

std::vector<IPEndPoint> IPEndPoint::Resolve(const String& host, int port, int family) {
    // Without the socket type an address would be listed once for each type.
    addrinfo wanted{.ai_family = family, .ai_socktype = SOCK_STREAM}, *found = nullptr;
    if (int failure = getaddrinfo(host.CStr(), std::to_string(port).c_str(), &wanted, &found))
        throw Error(Format("Cannot resolve \"{}\": {}", host, gai_strerror(failure)).Std());
    std::vector<IPEndPoint> points;
    for (const addrinfo* at = found; at; at = at->ai_next)
        std::memcpy(&points.emplace_back().address, at->ai_addr, at->ai_addrlen);
    freeaddrinfo(found);
    return points;
}

TcpSocket::TcpSocket(int family) : _descriptor(socket(family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)) {
    if (_descriptor < 0) throw SocketError(errno);
    int on = 1;
    setsockopt(_descriptor, IPPROTO_TCP, TCP_NODELAY, &on, sizeof(on));
}

TcpSocket::~TcpSocket() { close(_descriptor); }

void TcpSocket::Connect(const IPEndPoint& to) {
    // Asking again tells how the attempt under way has ended.
    while (connect(_descriptor, reinterpret_cast<const sockaddr*>(&to.address), sizeof(to.address)) != 0) {
        if (errno == EISCONN) break;
        if (errno != EINPROGRESS && errno != EALREADY && errno != EINTR) throw SocketError(errno);
        Wait(POLLOUT, {}, NoTimeout);
        // Checked before connect is called again, so a closed socket does not start over.
        if (_closed) throw SocketError(ECANCELED);
    }
    _connected = true;
}

void TcpSocket::Send(std::span<const uint8_t> bytes, int timeoutMs) {
    // Taken once, so the time-out covers the whole call and not each wait.
    Moment start = std::chrono::steady_clock::now();
    size_t total = 0;
    try {
        while (total < bytes.size()) {
            if (_closed) throw SocketError(ENOTCONN);
            if (_connected) {
                ssize_t sent = send(_descriptor, bytes.data() + total, bytes.size() - total, MSG_NOSIGNAL);
                if (sent < 0 && !IsPassingSocketError(errno)) throw SocketError(errno);
                // A partial write just moves on: when 600 of 1000 bytes are taken, the next try
                // offers the other 400.
                total += std::max<ssize_t>(sent, 0);
            }
            if (total < bytes.size()) Wait(POLLOUT, start, timeoutMs);
        }
    } catch (const Error&) {
        if (total > 0) Close();
        throw;
    }
}

bool TcpSocket::Receive(std::span<uint8_t> into, int timeoutMs) {
    Moment start = std::chrono::steady_clock::now();
    while (!into.empty()) {
        if (_closed) return false;
        ssize_t got = recv(_descriptor, into.data(), into.size(), 0);
        // The buffer is not empty here, so zero bytes mean that the stream has ended.
        if (got == 0) return false;
        if (got < 0 && !IsPassingSocketError(errno)) throw SocketError(errno);
        into = into.subspan(std::max<ssize_t>(got, 0));
        if (!into.empty()) Wait(POLLIN, start, timeoutMs);
    }
    return true;
}

void TcpSocket::Close() {
    // Set before the shutdown, so that a thread woken by it finds the flag.
    _closed = true;
    shutdown(_descriptor, SHUT_RDWR);
}

void TcpSocket::Wait(short events, Moment start, int timeoutMs) const {
    if (timeoutMs != NoTimeout && std::chrono::steady_clock::now() - start > std::chrono::milliseconds(timeoutMs))
        throw TimeoutError();
    pollfd watched{_descriptor, events, 0};
    // The result is not needed: callers ask the socket again, whether it is ready, hung up or the
    // 30 ms have passed.
    poll(&watched, 1, 30);
}
