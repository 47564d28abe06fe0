/*
 * Runs a client's connection to the host on a thread of its own. Orders from the main thread queue
 * up under a mutex; each Round takes them all, carries them out, lets ENet send and receive, and
 * then looks for silence. What happened goes through Report into a second queue, which the main
 * thread empties with Take. Connect numbers each attempt, Report stamps that number on every
 * arrival, and Take drops those with an older one. In stepped time Clock::OnPoll calls Round
 * instead of the thread.
 */
#include "rooms/Network.h"

#include "base/Clock.h"

#include <poll.h>
#include <sys/eventfd.h>
#include <unistd.h>

namespace rooms {

namespace {
constexpr int RoundMs = 10;
constexpr uint32_t GoodbyeMs = 300; // at most so long for the last packets when the program ends
} // namespace

Network::Network() : _wake(eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC)), _socket(OpenSocket(nullptr, 8)) {
    if (Clock::IsStepped())
        _polling = Clock::OnPoll.Subscribe([this] { Round(); });
    else
        _thread = std::thread([this] { Run(); });
}

Network::~Network() {
    Disconnect();
    _stop = true;
    if (_polling) {
        Clock::OnPoll.Unsubscribe(_polling);
        Round();
    } else {
        _thread.join();
    }
    enet_host_destroy(_socket);
    close(_wake);
}

// --- Main thread

int Network::Connect(const String& host, uint16_t port) {
    _taken.clear();
    _heardAt = Clock::Milliseconds();
    Put({.kind = Order::Kind::Connect, .connection = ++_connections, .host = host, .port = port});
    return _connections;
}

void Network::Disconnect() { Put({.kind = Order::Kind::Disconnect}); }

void Network::Send(PacketPtr packet) { Put({.kind = Order::Kind::Send, .packet = std::move(packet)}); }

void Network::Put(Order order) {
    bool wake;
    {
        std::lock_guard lock(_mutex);
        // Only the first order in an empty queue has to wake the thread, since Round takes all
        // that have gathered by then.
        wake = _orders.empty();
        _orders.push_back(std::move(order));
    }
    if (wake && !_polling) eventfd_write(_wake, 1);
}

std::optional<Arrival> Network::Take() {
    if (_taken.empty()) {
        std::lock_guard lock(_mutex);
        std::move(_arrived.begin(), _arrived.end(), std::back_inserter(_taken));
        _arrived.clear();
    }
    while (!_taken.empty()) {
        Arrival next = std::move(_taken.front());
        _taken.pop_front();
        if (next.connection == _connections) return next;
    }
    return {};
}

// 0 stands for no end, so a sum that wraps to 0 becomes 1: 4294967290 + 6 would otherwise switch
// the limit off.
void Network::EndAfter(uint32_t ms) { _endAt = ms ? std::max<uint32_t>(1, Clock::Milliseconds() + ms) : 0; }

int Network::SilenceMs() const { return static_cast<int>(Clock::Milliseconds() - _heardAt); }

// --- Network thread

void Network::Run() {
    for (uint32_t stopAt = 0;;) {
        pollfd sources[] = {{_socket->socket, POLLIN, 0}, {_wake, POLLIN, 0}};
        poll(sources, 2, RoundMs);
        eventfd_t ignored;
        // Resets the counter; otherwise poll would return at once from then on. After a mere
        // timeout there is nothing to read, and EFD_NONBLOCK keeps this from waiting.
        eventfd_read(_wake, &ignored);
        Round();
        if (!_stop) continue;
        if (!stopAt) stopAt = Clock::Milliseconds() + GoodbyeMs;
        if (_socket->connectedPeers == 0 || Clock::Milliseconds() >= stopAt) return;
    }
}

void Network::Round() {
    {
        std::lock_guard lock(_mutex);
        // Orders are carried out after the lock is released: Open may call Report, which locks the
        // same mutex, and a slow name lookup would hold up the main thread in Put.
        _carried.swap(_orders);
    }
    for (Order& order : _carried) Carry(order);
    // Has to come before enet_host_service: ENet may delete a packet once it is sent, and
    // PacketDeleter still reads its reference count.
    _carried.clear();
    ENetEvent event;
    while (enet_host_service(_socket, &event, 0) > 0) Handle(event);
    Watch();
}

void Network::Carry(Order& order) {
    switch (order.kind) {
    case Order::Kind::Connect: return Open(order);
    case Order::Kind::Disconnect: return Close();
    case Order::Kind::Send:
        if (_link && _connected) _link->Send(*order.packet);
    }
}

void Network::Open(const Order& order) {
    Close();
    _connection = order.connection;
    ENetAddress address{};
    address.port = order.port;
    if (enet_address_set_host(&address, order.host.CStr()) < 0) return Report(Arrival::Kind::Failed);
    if (ENetPeer* peer = enet_host_connect(_socket, &address, 2, ProtocolNumber))
        _link.emplace(peer);
    else
        Report(Arrival::Kind::Failed);
}

void Network::Close() {
    if (_link) {
        // An open connection first delivers what is queued; an attempt is just dropped. Nothing is
        // reported in either case, and without _link Handle ignores what the old peer still sends.
        if (_connected)
            enet_peer_disconnect_later(_link->Peer(), 0);
        else
            enet_peer_reset(_link->Peer());
    }
    _link.reset();
    _connected = false;
    _endAt = 0;
}

void Network::Handle(const ENetEvent& event) {
    // Owns the packet from the start, so that each return below deletes it unless Report took it
    // over.
    PacketPtr packet(event.packet);
    if (!_link || event.peer != _link->Peer()) return; // an earlier connection says goodbye
    switch (event.type) {
    case ENET_EVENT_TYPE_CONNECT: _connected = true; return Report(Arrival::Kind::Connected);
    case ENET_EVENT_TYPE_DISCONNECT:
        Report(!_connected              ? Arrival::Kind::Failed
               : event.data == HostEnds ? Arrival::Kind::Ended
                                        : Arrival::Kind::Lost);
        _link.reset();
        _connected = false;
        return;
    case ENET_EVENT_TYPE_RECEIVE:
        if (event.channelID == ReliableChannel || _keepStreams) Report(Arrival::Kind::Packet, std::move(packet));
        return;
    case ENET_EVENT_TYPE_NONE: return;
    }
}

void Network::Watch() {
    if (!_link) return;
    uint32_t now = Clock::Milliseconds();
    _link->Watch(now);
    uint32_t silence = _link->Silence(now);
    _heardAt = now - silence;
    // The signed difference survives the wrap of the clock: with _endAt at 4294967290 and now at 5
    // it is 11, so the time is up.
    bool paused = _endAt && static_cast<int32_t>(now - _endAt) >= 0;
    if (silence < SilenceLimit && !paused) return;
    Report(_connected ? Arrival::Kind::Lost : Arrival::Kind::Failed);
    // ENet raises no disconnect event after this call, so the report above is the only one.
    enet_peer_disconnect_now(_link->Peer(), 0);
    _link.reset();
    _connected = false;
    _endAt = 0;
}

void Network::Report(Arrival::Kind kind, PacketPtr packet) {
    std::lock_guard lock(_mutex);
    _arrived.push_back({kind, _connection, std::move(packet)});
}

} // namespace rooms
