// A TCP connection of the client. It connects, reads and writes in the background, so no call here ever blocks. One
// attempt an object: after `Closed` make another one.
#pragma once

#include "base/Bytes.h"
#include "base/Enum.h"
#include "base/Event.h"
#include "base/String.h"

#include <memory>
#include <thread>

namespace engine {

ENUM_HERE(TcpState, Connecting, Connected, Closed)

// Any thread may call it.
class TcpStream : public Referable {
public:
    static Ref<TcpStream> Connect(const String& host, int port); // IPv4 and IPv6, whichever answers
    ~TcpStream();

    TcpState State() const;
    String Error() const; // why it closed; null when this side or the other one just ended it
    // Bytes that wait to be read. They stay readable after the other side closed.
    size_t Available() const;
    size_t Read(std::span<uint8_t> into); // takes what is there, up to that many
    Bytes Read(size_t most = SIZE_MAX);
    // False, and nothing is sent, unless it is connected. A peer that lets 16 MB pile up is cut off.
    bool Write(std::span<const uint8_t> bytes);
    void Close(); // at once; what the system does not take at that moment is dropped

    // On the main thread, before OnFrame: connected, closed, or bytes came.
    Event<> OnChanged;

private:
    struct Link;
    std::shared_ptr<Link> _link; // shared with its thread
    std::stop_source _stop;
};

} // namespace engine
