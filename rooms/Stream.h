// The state of a view, sent ten times a second by whom it belongs to. Each observed component writes a segment of its
// own and reads that segment back on the other clients, so one that reads too much or too little disturbs no other.
#pragma once

#include "rooms/Value.h"

namespace rooms {

class StreamWriter {
public:
    template <class T> void Write(const T& value) { Value(value).Write(_segment); }
    void EndSegment() {
        _segments.Binary(_segment.Written());
        _segment.Clear();
        ++_count;
    }
    void WriteTo(MessagePack::Writer& writer) const {
        writer.Array(_count);
        writer.Raw(_segments.Written());
    }
    void Clear() { // for the next update
        _segment.Clear();
        _segments.Clear();
        _count = 0;
    }

private:
    MessagePack::Writer _segment, _segments;
    size_t _count = 0;
};

class StreamReader {
public:
    explicit StreamReader(MessagePack::Reader segments) : _segments(segments), _left(_segments.Array()) {}

    bool NextSegment(); // false after the last one
    // The next value of the segment. Past its end, or after a value of another type, there is only zero.
    template <class T> T Read() {
        T value{};
        if (!_segment.AtEnd() && !Value::Read(_segment).To(value)) _segment = Nothing();
        return value;
    }
    // Walks over everything that is left: false when it is no stream or holds a float that is not finite.
    bool IsSound();

private:
    static MessagePack::Reader Nothing() { return MessagePack::Reader({}); }

    MessagePack::Reader _segments;
    MessagePack::Reader _segment = Nothing();
    size_t _left;
};

} // namespace rooms
