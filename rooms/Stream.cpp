/*
 * Opens the segments of a stream one by one, each with a reader of its own.
 */
#include "rooms/Stream.h"

namespace rooms {

bool StreamReader::NextSegment() {
    if (_left == 0) {
        _segment = Nothing();
        return false;
    }
    --_left;
    _segment = MessagePack::Reader(_segments.Binary());
    return true;
}

bool StreamReader::IsSound() {
    while (NextSegment()) {
        while (!_segment.AtEnd()) {
            if (!Value::Read(_segment).IsFinite()) return false;
        }
    }
    // Bytes after the last counted segment also give false.
    return _segments.AtEnd();
}

} // namespace rooms
