// A UDP line between one client and a host that loses, delays and reorders what passes, in both directions.
#pragma once

#include <arpa/inet.h>
#include <atomic>
#include <chrono>
#include <cstdint>
#include <map>
#include <poll.h>
#include <random>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>
#include <vector>

// The client talks to Port instead of the host. One socket faces the client and the other the
// host, and a single thread carries datagrams between them.
class BadLine {
public:
    // The system picks the port, so it is read back from the socket. The thread starts last
    // because Run uses the host's address.
    explicit BadLine(uint16_t hostPort) : _inside(Open()), _outside(Open()) {
        _host = Local(hostPort);
        sockaddr_in address{};
        socklen_t size = sizeof address;
        getsockname(_outside, reinterpret_cast<sockaddr*>(&address), &size);
        Port = ntohs(address.sin_port);
        _thread = std::thread([this] { Run(); });
    }
    // The thread is joined before the sockets are closed, so it never polls a closed descriptor.
    // Datagrams still waiting are dropped.
    ~BadLine() {
        _stop = true;
        _thread.join();
        close(_inside);
        close(_outside);
    }

    uint16_t Port;                    // for the client
    std::atomic<int> LossPercent = 0; // 100: cut
    std::atomic<int> DelayMs = 0;
    std::atomic<int> SpreadMs = 0; // so much later at most, which reorders

private:
    using Clock = std::chrono::steady_clock;
    struct Datagram {
        bool toHost;
        std::vector<char> bytes;
    };
    static sockaddr_in Local(uint16_t port) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_port = htons(port);
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        return address;
    }
    static int Open() {
        int socket = ::socket(AF_INET, SOCK_DGRAM, 0);
        sockaddr_in address = Local(0);
        bind(socket, reinterpret_cast<sockaddr*>(&address), sizeof address);
        return socket;
    }
    void Run() {
        std::minstd_rand random(1);
        // Sorted by the time to send; equal times keep their order of arrival.
        std::multimap<Clock::time_point, Datagram> due;
        while (!_stop) {
            pollfd sources[] = {{_inside, POLLIN, 0}, {_outside, POLLIN, 0}};
            // The timeout of 1 ms bounds how late a due datagram leaves and how long the
            // destructor waits.
            poll(sources, 2, 1);
            for (pollfd& source : sources) {
                if (!(source.revents & POLLIN)) continue;
                char buffer[4096];
                sockaddr_in from{};
                socklen_t size = sizeof from;
                ssize_t count =
                    recvfrom(source.fd, buffer, sizeof buffer, 0, reinterpret_cast<sockaddr*>(&from), &size);
                bool toHost = source.fd == _outside;
                // The client's address is learned from its latest datagram, even if that one is
                // then lost.
                if (toHost) _client = from;
                // The draw is 0 to 99, so 100 loses everything and 0 nothing.
                if (count <= 0 || static_cast<int>(random() % 100) < LossPercent) continue;
                // A delay of 20 with a spread of 30 gives 20 to 49 ms.
                auto delay = std::chrono::milliseconds(DelayMs + (SpreadMs ? random() % SpreadMs : 0));
                due.emplace(Clock::now() + delay, Datagram{toHost, {buffer, buffer + count}});
            }
            while (!due.empty() && due.begin()->first <= Clock::now()) {
                Datagram& next = due.begin()->second;
                sockaddr_in& to = next.toHost ? _host : _client;
                // Each side gets datagrams from the socket it sends to, so replies come back the
                // same way.
                sendto(next.toHost ? _inside : _outside, next.bytes.data(), next.bytes.size(), 0,
                       reinterpret_cast<sockaddr*>(&to), sizeof to);
                due.erase(due.begin());
            }
        }
    }

    int _inside, _outside;
    sockaddr_in _host{}, _client{};
    std::atomic<bool> _stop = false;
    std::thread _thread;
};
