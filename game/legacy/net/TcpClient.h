// One TCP connection to the event server, owned by EventServerClient. A worker thread connects, then decodes packets
// into a queue that the owner drains; `Send` works on the caller's thread and may block it for ten seconds.
#pragma once

#include "game/legacy/net/PacketEncodder.h"
#include "game/legacy/net/TcpSocket.h"

#include <memory>
#include <mutex>
#include <thread>

namespace NodeNet {

ENUM_HERE(TcpClientStatus, Disconnected, Connecting, Connected)

class TcpClient {
public:
    static constexpr size_t MaxPacketLength = 10'000'000;

    // Unlike an Event, it may be raised and subscribed to on any thread.
    class Signal {
    public:
        int Subscribe(std::function<void(TcpClient&)> call); // returns a number for Unsubscribe
        void Unsubscribe(int number);
        void operator()(TcpClient& client); // a handler's error is logged

    private:
        std::mutex _lock;
        std::map<int, std::function<void(TcpClient&)>> _calls;
        int _lastNumber = 0;
    };

    // Throws when the host has no IPv4 address.
    TcpClient(const String& serverIp, int port, std::unique_ptr<IPacketHash> hashProcessor = nullptr);
    ~TcpClient();

    Signal OnConnect, OnConnectFailed; // on the worker
    Signal OnDisconnect;               // on the thread that closes

    void Connect(); // returns at once; a connection that is still there is closed
    void Disconnect();
    // Throws what the socket does; the value then goes out ahead of the next one.
    void Send(NodeValue value);
    void TakeReceivedPackets(std::vector<NodeValue>& into); // appends them, oldest first

    TcpClientStatus Status() const { return _status; }
    int32_t ReceivedBytesCount() const { return receivedBytesCount; }
    int32_t ReceivedPacketsCount() const { return receivedPacketsCount; } // since the last connect

private:
    using Socket = std::shared_ptr<TcpSocket>;

    Socket CurrentSocket();
    bool Open(const Socket& socket);
    void ReceiveAll(const Socket& socket);
    bool ReceivePacket(TcpSocket& socket);
    bool Release(const Socket& socket); // false when it is no longer the current one
    void DisconnectInternal(const Socket& socket);

    const String _ip;
    const int _port;
    const IPEndPoint _ipep;
    const std::unique_ptr<IPacketHash> _hashProcessor;

    std::mutex _socketLock; // also guards changes of the status, and the worker
    Socket _serverSocket;
    std::jthread _worker;
    std::atomic<TcpClientStatus> _status = TcpClientStatus::Disconnected;

    std::mutex _thisLock; // guards sending
    std::vector<NodeValue> _packetsToSend;
    PacketEncodder _packetEncodder;

    std::vector<uint8_t> packetDataBuffer; // the worker's
    std::mutex _receivedLock;
    std::vector<NodeValue> receivedPackets;
    std::atomic<int32_t> receivedBytesCount = 0, receivedPacketsCount = 0;
};

} // namespace NodeNet
