/*
 * Runs one connection at a time on a worker: Connect makes a socket and a thread, Open waits for
 * the connection, and ReceiveAll decodes packets into the queue until something ends it.
 * _serverSocket tells which connection is current; a worker whose socket is no longer that one
 * raises no further signal about its end. Separate locks guard the socket with the worker, the
 * sending side and the received queue, and the class holds none of them while it raises a signal.
 */
#include "game/legacy/net/TcpClient.h"

#include "base/Log.h"
#include "game/legacy/net/BinaryExtender.h"

namespace NodeNet {

int TcpClient::Signal::Subscribe(std::function<void(TcpClient&)> call) {
    std::lock_guard lock(_lock);
    _calls[++_lastNumber] = std::move(call);
    return _lastNumber;
}

void TcpClient::Signal::Unsubscribe(int number) {
    std::lock_guard lock(_lock);
    _calls.erase(number);
}

// Works on a copy, so a handler may subscribe or unsubscribe without a deadlock; one removed
// meanwhile can still be called this time. Handlers run in the order they subscribed, and a throw
// skips the rest.
void TcpClient::Signal::operator()(TcpClient& client) {
    std::unique_lock lock(_lock);
    auto calls = _calls;
    lock.unlock();
    try {
        for (const auto& [number, call] : calls) call(client);
    } catch (const std::exception& error) {
        Log::Info(error.what());
    }
}

// Looks the host up once, on the caller's thread; every connect uses that address.
TcpClient::TcpClient(const String& serverIp, int port, std::unique_ptr<IPacketHash> hashProcessor)
    : _ip(serverIp), _port(port), _ipep(IPEndPoint::Resolve(serverIp, port, AF_INET).at(0)),
      _hashProcessor(hashProcessor ? std::move(hashProcessor) : std::make_unique<NoHash>()) {}

TcpClient::~TcpClient() {
    for (;;) { // a handler on the worker may have connected again
        std::unique_lock lock(_socketLock);
        if (Socket socket = std::exchange(_serverSocket, nullptr)) socket->Close();
        // Joined at the end of the round, after the lock is given back, since the worker takes the
        // same lock in Release.
        std::jthread worker = std::move(_worker);
        lock.unlock();
        if (!worker.joinable()) return;
    }
}

void TcpClient::Connect() {
    Disconnect();
    auto socket = std::make_shared<TcpSocket>();
    std::lock_guard lock(_socketLock);
    if (Socket other = std::exchange(_serverSocket, socket)) other->Close(); // made by a handler just now
    _status = TcpClientStatus::Connecting;
    // The new thread takes over the old one and joins it. So Connect does not wait for it, a
    // handler on the old worker may call Connect, and two workers never use the receive buffer at
    // once.
    _worker = std::jthread([this, socket, previous = std::move(_worker)]() mutable {
        if (previous.joinable()) previous.join();
        receivedPacketsCount = 0;
        if (Open(socket)) ReceiveAll(socket);
    });
}

void TcpClient::Disconnect() { DisconnectInternal(CurrentSocket()); }

// Values left over from a call that failed in the socket go out first, even if a new connection
// has been made since.
void TcpClient::Send(NodeValue value) {
    Socket socket = CurrentSocket();
    if (!socket) return Log::Info("You try to send data, but client disconnected!");
    std::lock_guard lock(_thisLock);
    _packetsToSend.push_back(std::move(value));
    try {
        _packetEncodder.Send(socket.get(), _packetsToSend, *_hashProcessor);
    } catch (const RangeError&) {
        _packetsToSend.pop_back(); // it can never be written, and would hold up all later ones
        throw;
    }
    _packetsToSend.clear();
}

void TcpClient::TakeReceivedPackets(std::vector<NodeValue>& into) {
    std::lock_guard lock(_receivedLock);
    for (NodeValue& value : receivedPackets) into.push_back(std::move(value));
    receivedPackets.clear();
}

// The copy keeps the socket alive for the caller while another thread drops it.
TcpClient::Socket TcpClient::CurrentSocket() {
    std::lock_guard lock(_socketLock);
    return _serverSocket;
}

bool TcpClient::Open(const Socket& socket) {
    auto fail = [&](const char* message, const std::exception& error) {
        if (!Release(socket)) return false; // called off
        OnConnectFailed(*this);
        Log::Error("{}\n{}", message, error.what());
        return false;
    };
    try {
        socket->Connect(_ipep);
    } catch (const SocketError& error) {
        return fail("Connection to the server is impossible!", error);
    } catch (const std::exception& error) {
        return fail("Error while connectiong to server!", error);
    }
    {
        // Check and change belong under one lock; otherwise Connected could overwrite the status
        // set by a Disconnect in between.
        std::lock_guard lock(_socketLock);
        if (_serverSocket != socket) return false;
        _status = TcpClientStatus::Connected;
    }
    Log::Info("Connection to server ({}:{}) successful!", _ip, _port);
    OnConnect(*this);
    return true;
}

void TcpClient::ReceiveAll(const Socket& socket) {
    try {
        while (ReceivePacket(*socket)) {
        }
    } catch (const SocketError& error) {
        if (!socket->IsClosed()) Log::Error("Socket exception: {}", error.Name());
    } catch (const std::exception& error) {
        Log::Error("Exception: {}", error.what());
    }
    DisconnectInternal(socket);
}

bool TcpClient::ReceivePacket(TcpSocket& socket) {
    constexpr int BodyTimeoutMs = 10'000;
    uint8_t first = 0;
    // The wait for a packet's first byte has no limit, so a quiet connection stays open.
    if (!socket.Receive({&first, 1})) return false;
    receivedBytesCount++;
    uint32_t length = first;
    if (first >= PacketEncodder::Prefix16) {
        // Bytes not received stay zero: a first byte of 254 followed by 44 and 1 gives 300 on a
        // little-endian machine.
        std::array<uint8_t, 4> packetSizeBuffer{};
        if (!socket.Receive({packetSizeBuffer.data(), first == PacketEncodder::Prefix16 ? 2u : 4u})) return false;
        length = std::bit_cast<uint32_t>(packetSizeBuffer);
        if (length > MaxPacketLength) return false;
    }

    size_t packetSize = _hashProcessor->HashLength() + length;
    packetDataBuffer.resize(packetSize);
    if (!socket.Receive(packetDataBuffer, BodyTimeoutMs)) {
        if (!socket.IsClosed()) Log::Error("Receive packet error!");
        return false;
    }
    if (!_hashProcessor->Test(packetDataBuffer)) {
        Log::Error("Hash incorrect");
        return false;
    }
    NodeValue value = BinarySerialization::BinaryExtender::GetObject(packetDataBuffer, _hashProcessor->HashLength());
    std::lock_guard lock(_receivedLock);
    receivedPackets.push_back(std::move(value));
    receivedBytesCount += static_cast<int32_t>(packetSize);
    receivedPacketsCount++;
    return true;
}

// When several threads end the same connection just one gets true, so the end is signalled once.
bool TcpClient::Release(const Socket& socket) {
    std::lock_guard lock(_socketLock);
    if (!socket || _serverSocket != socket) return false;
    socket->Close();
    _serverSocket = nullptr;
    _status = TcpClientStatus::Disconnected;
    return true;
}

// Calling off an attempt still under way raises OnDisconnect too, and no OnConnectFailed follows.
void TcpClient::DisconnectInternal(const Socket& socket) {
    if (Release(socket)) OnDisconnect(*this);
}

} // namespace NodeNet
