// Writes and reads the frames of one connection: three bytes of length, most significant first, then a `Message`.
// Nothing here waits for the network. After the first failure it is invalid for good.
#pragma once

#include "engine/platform/TcpStream.h"
#include "game/net/friends/transport/GrowingBuffer.h"
#include "sharedlogic/layouts/FriendsRecords.h"

#include <mutex>
#include <optional>

namespace FriendsClient {

class SocketContext {
public:
    static constexpr size_t HeaderSize = 3, MaxSize = 0xFFFFFF;
    struct Statistics {
        std::atomic<int64_t> BytesReceived, BytesSent, Errors; // whole frames
    };

    explicit SocketContext(Ref<engine::TcpStream> socket);

    const Ref<engine::TcpStream> Socket;
    const int32_t Id;
    Statistics Stats{};

    bool IsValid() const { return _isValid; }
    int32_t SendMessage(const Message& message);            // the bytes written; 0 on failure
    std::optional<Message> ReadMessage(int32_t& bytesRead); // none until a frame is whole
    void Close();

private:
    bool Receive(size_t size); // true once the read buffer holds that many bytes
    void Fail(const char* what, const std::exception& error);

    GrowingBuffer<uint8_t> _readBuffer{HeaderSize}, _writeBuffer{HeaderSize};
    size_t _pos = 0;         // received of the header or body that is due
    size_t _messageSize = 0; // 0 while a header is due
    std::mutex _readLock, _writeLock;
    std::atomic<bool> _isValid = true;
};

} // namespace FriendsClient
