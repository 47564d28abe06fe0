// A blocking TCP socket for the worker threads of the older clients; the game itself uses engine::TcpStream. Threads
// share it: `Close` wakes whoever waits in it, and the descriptor is given back only with the last owner. Its time-outs
// go by the machine's clock, also in stepped time.
#pragma once

#include "base/String.h"

#include <chrono>
#include <span>
#include <sys/socket.h>

class SocketError : public Error {
public:
    explicit SocketError(int code);
    const char* Name() const; // "ECONNREFUSED"

private:
    int _code;
};

class TimeoutError : public Error {
public:
    TimeoutError() : Error("Timeout.") {}
};

struct IPEndPoint {
    sockaddr_storage address{};

    // By name or as a number. Throws when the look-up fails.
    static std::vector<IPEndPoint> Resolve(const String& host, int port, int family = AF_UNSPEC);
};

class TcpSocket {
public:
    static constexpr int NoTimeout = -1;

    explicit TcpSocket(int family = AF_INET); // small writes go out at once
    ~TcpSocket();
    TcpSocket(const TcpSocket&) = delete;

    void Connect(const IPEndPoint& to); // throws SocketError
    // All the bytes, or it throws TimeoutError or SocketError. It waits for a connection that is still being made. A
    // failure after some of the bytes closes the socket: the peer could not tell where the next message begins.
    void Send(std::span<const uint8_t> bytes, int timeoutMs);
    // Fills the buffer; false when the stream ends first. Throws as `Send` does.
    bool Receive(std::span<uint8_t> into, int timeoutMs = NoTimeout);

    void Close();
    bool IsClosed() const { return _closed; }

private:
    using Moment = std::chrono::steady_clock::time_point;
    void Wait(short events, Moment start, int timeoutMs) const; // for a short while at most

    int _descriptor;
    std::atomic<bool> _connected = false, _closed = false;
};
