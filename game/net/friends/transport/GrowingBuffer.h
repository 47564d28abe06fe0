// An array that is used again and again and never shrinks. `SocketContext` keeps one for each direction.
#pragma once

#include "base/Error.h"

#include <algorithm>
#include <span>
#include <vector>

namespace FriendsClient {

template <class T> class GrowingBuffer {
public:
    explicit GrowingBuffer(size_t initialSize) : _buffer(initialSize) {}

    // Both views end with the next growth.
    std::span<T> Array() { return _buffer; }
    std::span<T> GetSegment(size_t offset, size_t size) {
        if (offset > _buffer.size() || size > _buffer.size() - offset)
            throw RangeError("the segment lies outside of the buffer");
        return Array().subspan(offset, size);
    }

    void EnsureSize(size_t size, bool copy) {
        if (size <= _buffer.size()) return;
        std::vector<T> larger(size);
        if (copy) std::copy(_buffer.begin(), _buffer.end(), larger.begin());
        _buffer.swap(larger);
    }

private:
    std::vector<T> _buffer;
};

} // namespace FriendsClient
