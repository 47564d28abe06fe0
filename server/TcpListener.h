// TCP connections for the friends' server and for the calls over HTTP. Nothing here waits for anybody but `Wait`; the
// owner calls `Serve` again and again.
#pragma once

#include "base/Bytes.h"
#include "rooms/Doorkeeper.h"

#include <functional>
#include <memory>
#include <poll.h>
#include <string>

namespace server {

class TcpListener {
public:
    class Connection {
    public:
        void Send(std::span<const uint8_t> bytes);
        void Close() { _open = false; }              // at the end of this `Serve`
        void CloseWhenSent() { _isFinished = true; } // hears nothing more
        bool IsOpen() const { return _open && !_isFinished; }
        const std::string& Address() const { return _address; }

    private:
        friend class TcpListener;
        int _socket = -1;
        bool _open = true, _isFinished = false;
        std::string _address;
        std::vector<uint8_t> _in, _out;
    };

    // Throws when the port is taken. Who has not logged in after `patience` ms is let go.
    TcpListener(const std::string& bind, uint16_t port, uint32_t patience = rooms::Doorkeeper::Patience,
                bool takesCrowds = false);
    ~TcpListener();
    TcpListener(const TcpListener&) = delete;

    uint16_t Port() const { return _port; }
    // Takes from the front of what has come, and says how much. The rest comes again, with more behind it.
    std::function<size_t(Connection&, std::span<const uint8_t> arrived)> onArrived;
    std::function<void(Connection&)> onClosed;
    void LogIn(Connection& connection) { _door.LogIn(&connection); }
    void Serve();
    void Wait(int ms); // for news
    void Wake();       // ends `Wait`, from any thread, and for good

private:
    void Accept();
    void LimitHeld();
    void Read(Connection& connection);
    static void Write(Connection& connection);

    int _socket = -1;
    uint16_t _port = 0;
    rooms::Doorkeeper _door;
    std::vector<std::unique_ptr<Connection>> _connections;
    std::vector<pollfd> _watched;
};

} // namespace server
