// TCP connections that carry frames: three bytes of length, most significant first, then the body. Never blocks; the
// owner calls `Serve` again and again.
#pragma once

#include "base/Bytes.h"

#include <functional>
#include <memory>
#include <poll.h>
#include <string>
#include <vector>

namespace server {

class FrameListener {
public:
    class Connection {
    public:
        void Send(std::span<const uint8_t> body);
        void Close() { _open = false; } // at the end of this `Serve`
        bool IsOpen() const { return _open; }
        const std::string& Address() const { return _address; }

    private:
        friend class FrameListener;
        int _socket = -1;
        bool _open = true;
        std::string _address;
        std::vector<uint8_t> _in, _out;
    };

    FrameListener(const std::string& bind, uint16_t port); // throws when the port is taken
    ~FrameListener();
    FrameListener(const FrameListener&) = delete;

    uint16_t Port() const { return _port; }
    std::function<void(Connection&, std::span<const uint8_t> body)> onFrame;
    std::function<void(Connection&)> onClosed;
    void Serve();

private:
    bool HasNews();
    void Accept();
    void Read(Connection& connection);
    void TakeFrames(Connection& connection);
    void Write(Connection& connection);

    int _socket = -1;
    uint16_t _port = 0;
    std::vector<std::unique_ptr<Connection>> _connections;
    std::vector<pollfd> _watched;
};

} // namespace server
