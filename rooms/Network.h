// The network thread of a client. It keeps the connection alive and takes in packets while the main thread loads a
// level; the main thread takes them one by one. In stepped time there is no thread, and each frame makes its rounds.
#pragma once

#include "rooms/Link.h"

#include <atomic>
#include <deque>
#include <mutex>
#include <optional>
#include <thread>

namespace rooms {

struct Arrival {
    enum class Kind { Connected, Failed, Lost, Ended, Packet } kind; // Ended: the host, and all its rooms
    int connection; // as returned by Connect; what comes from an earlier one is out of date
    PacketPtr packet;
};

class Network {
public:
    Network();
    ~Network();

    int Connect(const String& host, uint16_t port); // ends an earlier connection
    void Disconnect();                              // after everything sent has arrived
    void Send(PacketPtr packet);
    std::optional<Arrival> Take();

    void KeepStreams(bool keep) { _keepStreams = keep; } // streams of a level that still loads are of no use
    void EndAfter(uint32_t ms);                          // ends the connection unless called again; 0: no longer
    int SilenceMs() const;

private:
    struct Order {
        enum class Kind { Connect, Disconnect, Send } kind;
        int connection = 0;
        String host;
        uint16_t port = 0;
        PacketPtr packet;
    };
    void Put(Order order);
    void Run();
    void Round();
    void Carry(Order& order);
    void Open(const Order& order);
    void Close();
    void Handle(const ENetEvent& event);
    void Watch();
    void Report(Arrival::Kind kind, PacketPtr packet = nullptr);

    // Shared
    std::mutex _mutex;
    std::vector<Order> _orders;
    std::vector<Arrival> _arrived;
    std::atomic<bool> _stop = false, _keepStreams = true;
    std::atomic<uint32_t> _heardAt = 0, _endAt = 0;
    int _wake; // an eventfd

    // Main thread
    int _connections = 0;
    int _polling = 0; // the subscription to Clock::OnPoll
    std::deque<Arrival> _taken;

    // Network thread
    ENetHost* _socket;
    std::vector<Order> _carried;
    std::optional<Link> _link;
    int _connection = 0;
    bool _connected = false;
    std::thread _thread;
};

} // namespace rooms
