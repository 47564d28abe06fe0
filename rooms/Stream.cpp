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
            Value value = Value::Read(_segment);
            if (value.Is<float>() && !std::isfinite(value.As<float>())) return false;
            if (value.Is<Vec3>() && !value.As<Vec3>().IsFinite()) return false;
            if (value.Is<Quat>() && !value.As<Quat>().IsFinite()) return false;
        }
    }
    return _segments.AtEnd();
}

} // namespace rooms
