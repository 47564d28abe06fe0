/*
 * Converts between a value's share, 0 to 1, and a handle's place on a track. Show turns Share and
 * HandleShare into anchors; pointer events go the other way and hand the result to MoveTo, which
 * the derived class supplies. Pressing the track beside the handle moves it there at once.
 */
#include "engine/ui/widgets/Track.h"

namespace engine {

void Track::SetDirection(TrackDirection direction) {
    _direction = direction;
    Show();
}

void Track::Span(UiTransform& rect, float from, float to) const {
    // Mirrored, and swapped so that the lower anchor stays first: 0 to 0.25 becomes 0.75 to 1.
    if (IsReversed()) {
        std::swap(from, to);
        from = 1 - from;
        to = 1 - to;
    }
    Vec2 min = rect.AnchorMin(), max = rect.AnchorMax();
    int axis = IsUpright();
    min[axis] = from;
    max[axis] = to;
    rect.SetAnchors(min, max);
}

void Track::Show() {
    if (!_handle) return;
    // The handle can only travel over what it does not cover: size 0.2 and share 0.5 give 0.4 to
    // 0.6.
    float size = std::clamp(HandleShare(), 0.f, 1.f), begin = std::clamp(Share(), 0.f, 1.f) * (1 - size);
    Span(*_handle, begin, begin + size);
}

float Track::ShareAt(Vec2 screenPoint) const {
    const UiTransform* track = _handle ? _handle->ParentRect() : nullptr;
    if (!track) track = &UiTransform::Of(*this);
    Rect rect = track->Rect();
    int axis = IsUpright();
    float length = rect.Size()[axis];
    if (length <= 0) return 0;
    float share = (track->ToLocal(screenPoint)[axis] - rect.Min()[axis]) / length;
    return IsReversed() ? 1 - share : share;
}

void Track::OnPointerDown(PointerEvent& event) {
    if (!Reacts()) return;
    ShowPressed(true);
    float size = HandleShare(), at = ShareAt(event.Position);
    bool onHandle = _handle && _handle->Contains(event.Position);
    // Remembers where the handle was grabbed, so it does not jump: with its middle at 0.5 and the
    // finger at 0.55, the grip is 0.05.
    _grip = onHandle ? at - (Share() * (1 - size) + size / 2) : 0;
    if (!onHandle) OnDrag(event);
}

void Track::OnDrag(PointerEvent& event) {
    float size = HandleShare();
    // A handle that fills the track has nowhere to go, and the division below would be by zero.
    if (!Reacts() || size >= 1) return;
    // With size 0.2 and grip 0.05, a finger at 0.65 gives (0.65 - 0.05 - 0.1) / 0.8 = 0.625.
    MoveTo(std::clamp((ShareAt(event.Position) - _grip - size / 2) / (1 - size), 0.f, 1.f));
}

void Track::OnFieldsWritten() {
    Control::OnFieldsWritten();
    Show();
}

COMPONENT(Track, BASE(Control), FIELD(_direction), FIELD(_handle))

} // namespace engine
