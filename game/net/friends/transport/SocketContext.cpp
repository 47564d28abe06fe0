/*
 * Turns messages into length-prefixed frames on a stream and back. A frame may arrive in pieces:
 * `_pos` and `_messageSize` keep the progress between calls of ReadMessage, so each call goes on
 * where the last one stopped. Writing and reading have separate locks and buffers and do not hold
 * each other up. Exceptions in either end in Fail, so callers see only a 0 or an empty result.
 */
#include "game/net/friends/transport/SocketContext.h"

#include "base/Log.h"
#include "base/MessagePack.h"

namespace FriendsClient {

static std::atomic<int32_t> lastSocketId = 0;

SocketContext::SocketContext(Ref<engine::TcpStream> socket) : Socket(std::move(socket)), Id(++lastSocketId) {}

int32_t SocketContext::SendMessage(const Message& message) {
    try {
        Bytes body = MessagePack::Write(message);
        size_t size = body.Size();
        if (size > MaxSize) throw RangeError(fmt::format("Message is to big. sz={}, max_sz={}.", size, MaxSize));
        std::lock_guard lock(_writeLock);
        _writeBuffer.EnsureSize(HeaderSize + size, false);
        std::span<uint8_t> frame = _writeBuffer.GetSegment(0, HeaderSize + size);
        // A size of 70000 becomes the bytes 1, 17, 112, as 1 * 65536 + 17 * 256 + 112.
        frame[0] = static_cast<uint8_t>(size >> 16);
        frame[1] = static_cast<uint8_t>(size >> 8);
        frame[2] = static_cast<uint8_t>(size);
        std::copy(body.begin(), body.end(), frame.begin() + HeaderSize);
        if (!Socket->Write(frame)) throw Error("The connection is closed.");
        Stats.BytesSent += std::ssize(frame);
        return static_cast<int32_t>(frame.size());
    } catch (const std::exception& error) {
        Fail("Write error.", error);
        return 0;
    }
}

std::optional<Message> SocketContext::ReadMessage(int32_t& bytesRead) {
    bytesRead = 0;
    std::lock_guard lock(_readLock);
    if (!_isValid) return {};
    try {
        if (_messageSize == 0) {
            if (!Receive(HeaderSize)) return {};
            std::span<uint8_t> header = _readBuffer.Array();
            _messageSize = size_t{header[0]} << 16 | size_t{header[1]} << 8 | header[2];
            // Growing without a copy is fine here, because the header has already been decoded
            // into `_messageSize`.
            _readBuffer.EnsureSize(_messageSize, false);
        }
        // A frame of length 0 yields no message; the next call then reads a new header.
        if (_messageSize == 0 || !Receive(_messageSize)) return {};
        size_t size = std::exchange(_messageSize, 0);
        auto message = MessagePack::Read<Message>(_readBuffer.GetSegment(0, size));
        bytesRead = static_cast<int32_t>(HeaderSize + size);
        Stats.BytesReceived += bytesRead;
        return message;
    } catch (const std::exception& error) {
        Fail("Read error.", error);
        return {};
    }
}

// Asks only for what the header or body still lacks, so bytes of the next frame stay in the
// stream. With 4 of 10 bytes there, it reads up to 6 at offset 4.
bool SocketContext::Receive(size_t size) {
    bool isClosed = Socket->State() == engine::TcpState::Closed; // asked first, so that no last bytes are missed
    _pos += Socket->Read(_readBuffer.GetSegment(_pos, size - _pos));
    if (_pos == size) {
        _pos = 0;
        return true;
    }
    if (isClosed) _isValid = false;
    return false;
}

void SocketContext::Close() {
    Socket->Close();
    _isValid = false;
}

void SocketContext::Fail(const char* what, const std::exception& error) {
    Stats.Errors++;
    Log::Error("{} {}", what, error.what());
    _isValid = false;
}

} // namespace FriendsClient
