/*
 * Works out rectangles from anchors, pivot, position and size delta, and tells others when they
 * change. Size and AnchorPoint derive from the parent's size on each call, so a change above
 * reaches the children without being copied down. Setters go through Write, which drops values
 * that change nothing or are not finite, and marks the layout dirty unless a group has claimed
 * that size. TellWatches later reports moves to the RectWatch entries linked to each place.
 */
#include "engine/ui/layout/UiTransform.h"

#include "engine/maths/Maths.h"
#include "engine/ui/canvas/Canvas.h"
#include "engine/ui/canvas/PointerRay.h"
#include "engine/ui/layout/LayoutGroup.h"

namespace engine {

COMPONENT(UiTransform, BASE(Transform), FIELD(_anchorMin), FIELD(_anchorMax), FIELD(_pivot), FIELD(_anchoredPosition),
          FIELD(_sizeDelta))

// ---- who wants to know

RectWatch::~RectWatch() { UnwatchRect(); }

// A watch follows one place at a time, so watching another ends the first. New entries go to the
// head of the place's list.
void RectWatch::WatchRect(UiTransform& place) {
    if (_watched == &place) return;
    UnwatchRect();
    _watched = &place;
    _nextWatch = std::exchange(place._watches, this);
    place.Watch(Watcher::Interface);
}

void RectWatch::UnwatchRect() {
    if (!_watched) return;
    // Walking the links rather than the entries lets the first entry be taken out like any other.
    RectWatch** link = &_watched->_watches;
    while (*link && *link != this) link = &(*link)->_nextWatch;
    if (*link) *link = _nextWatch;
    if (!_watched->_watches) _watched->Unwatch(Watcher::Interface);
    _watched = nullptr;
}

UiTransform::~UiTransform() {
    // Watches that outlive the place lose their pointer here, so their own UnwatchRect returns
    // early and does not touch a place that is gone.
    for (RectWatch* watch = _watches; watch; watch = watch->_nextWatch) watch->_watched = nullptr;
}

void UiTransform::TellWatches() {
    static std::vector<RectWatch*> told; // a watch may end another one
    EachMoved(Watcher::Interface, [](Transform& moved) {
        auto& place = static_cast<UiTransform&>(moved);
        bool resized = std::exchange(place._toldSize, place.Size()) != place._toldSize;
        // The list is shared by nested calls: each adds its entries behind those of the outer call
        // and cuts them off at the end. The loop goes by index because a nested call may move the
        // storage.
        size_t from = told.size();
        for (RectWatch* watch = place._watches; watch; watch = watch->_nextWatch) told.push_back(watch);
        for (size_t i = from; i < told.size(); i++)
            if (told[i]->_watched == &place) told[i]->OnRectChanged(resized);
        told.resize(from);
    });
}

// ---- values

UiTransform& UiTransform::Of(const Object& object) {
    auto* place = dynamic_cast<UiTransform*>(&object.Place());
    if (!place) throw Error(fmt::format("{} is no part of the interface", object.Path()));
    return *place;
}

void UiTransform::Write(Vec2& field, Vec2 value) {
    if (field == value || !std::isfinite(value.x) || !std::isfinite(value.y)) return;
    // Anchors can change both sides, so a group must drive width and height for the write to pass
    // unreported. For the size delta only the sides that differ count: if just the width is
    // driven, a new height still marks the layout dirty.
    auto decided = static_cast<uint16_t>(Driven::Size);
    if (&field == &_sizeDelta)
        decided = static_cast<uint16_t>((field.x != value.x ? static_cast<int>(Driven::Width) : 0) |
                                        (field.y != value.y ? static_cast<int>(Driven::Height) : 0));
    field = value;
    Changed();
    bool resizes = &field != &_anchoredPosition && &field != &_pivot;
    if (resizes && (_driven & decided) != decided) ResizedFromOutside();
}

void UiTransform::ResizedFromOutside() {
    if (Owner().IsActiveInHierarchy()) Layout::MarkDirty(*this);
}

void UiTransform::SetAnchors(Vec2 min, Vec2 max) {
    SetAnchorMin(min);
    SetAnchorMax(max);
}
void UiTransform::SetLowerLeftOffset(Vec2 offset) {
    // The opposite corner is read before anything is written, since it has to stay in place. With
    // upper 100, offset 20 and pivot 0.5 the size becomes 80 and the position 20 + 40 = 60.
    Vec2 upper = UpperRightOffset(), size = upper - offset;
    SetSizeDelta(size);
    SetAnchoredPosition(offset + size * _pivot);
}
void UiTransform::SetUpperRightOffset(Vec2 offset) {
    Vec2 lower = LowerLeftOffset(), size = offset - lower;
    SetSizeDelta(size);
    SetAnchoredPosition(lower + size * _pivot);
}
void UiTransform::Stretch(Vec2 lowerLeft, Vec2 upperRight) {
    SetAnchors({0, 0}, {1, 1});
    // Offsets of 10 and -30 give a delta of -40, so in a parent 200 wide the rectangle spans 10 to
    // 170. The position is worked out from this new delta and must follow it.
    SetSizeDelta(upperRight - lowerLeft);
    SetAnchoredPosition(lowerLeft + _sizeDelta * _pivot);
}

UiTransform* UiTransform::ParentRect() const {
    // The cast is repeated only when the parent differs from the one seen last, as Size asks for
    // it often.
    if (Parent() != _knownParent) {
        _knownParent = Parent();
        _parentRect = dynamic_cast<UiTransform*>(_knownParent);
    }
    return _parentRect;
}
Vec2 UiTransform::ParentSize() const {
    UiTransform* parent = ParentRect();
    return parent ? parent->Size() : Vec2();
}

Vec2 UiTransform::Size() const {
    UiTransform* parent = ParentRect();
    if (!parent && !_canvas) FitCanvas();
    if (!parent || _anchorMin == _anchorMax) return _sizeDelta;
    // In a parent of 400x300, anchors from (0, 0) to (1, 0.5) and a delta of (-20, 10) give
    // 380x160.
    return parent->Size() * (_anchorMax - _anchorMin) + _sizeDelta;
}
void UiTransform::SetSize(Vec2 size) { SetSizeDelta(size - ParentSize() * (_anchorMax - _anchorMin)); }

// A canvas has the screen's size before any callback of what it holds.
void UiTransform::FitCanvas() const {
    // The mark is set before Fit is called, so asking for the size from inside Fit cannot start
    // the search again.
    if (std::exchange(_canvasSought, true) || Owner().IsStored()) return;
    if (Ref<Canvas> canvas = Owner().Find<Canvas>()) canvas->Fit();
}
void UiTransform::OnCreated() {
    if (!ParentRect()) FitCanvas();
}

::Rect UiTransform::Rect() const {
    Vec2 size = Size(), min = -(size * _pivot);
    return {min.x, min.y, size.x, size.y};
}

Vec2 UiTransform::AnchorPoint() const {
    UiTransform* parent = ParentRect();
    if (!parent) return {};
    // The result is measured from the parent's pivot. In a parent 400 wide with pivot 0.5, anchors
    // at the right edge give 400 * (1 - 0.5) = 200.
    return parent->Size() * (_anchorMin + (_anchorMax - _anchorMin) * _pivot - parent->_pivot);
}
Vec3 UiTransform::LocalPoint() const { return {AnchorPoint() + _anchoredPosition, _position.z}; }

void UiTransform::MoveTo(Vec3 local) {
    if (!local.IsFinite()) return;
    _position.z = local.z;
    _anchoredPosition = local.XY() - AnchorPoint();
}

std::array<Vec3, 4> UiTransform::WorldCorners() const {
    const Mat4& m = Matrix();
    Vec2 a = Rect().Min(), b = Rect().Max();
    return {m.Point(a), m.Point({a.x, b.y, 0}), m.Point(b), m.Point({b.x, a.y, 0})};
}

::Rect UiTransform::BoundsIn(const UiTransform& other) const {
    Mat4 there = other.InverseMatrix();
    // Starting from infinities, the first corner sets both limits. All four corners are needed
    // because a turned rectangle has its extremes at any of them: a square of 100 turned by 45
    // degrees is about 141 wide.
    Vec3 min(INFINITY), max(-INFINITY);
    for (Vec3 corner : WorldCorners()) {
        Vec3 point = there.Point(corner);
        min = Min(min, point);
        max = Max(max, point);
    }
    return ::Rect::Between(min.XY(), max.XY());
}

static Camera* CameraThatSees(const UiTransform& place) {
    Ref<Canvas> canvas = Canvas::Of(place.Owner());
    return canvas ? canvas->Camera() : nullptr;
}
Vec2 UiTransform::ToLocal(Vec2 screenPoint) const {
    // A ray that yields no point gives Vec2(), which the caller cannot tell from a real hit there.
    return PointerRay(screenPoint, CameraThatSees(*this)).On(*this).value_or(Vec2());
}
bool UiTransform::Contains(Vec2 screenPoint) const {
    return PointerRay(screenPoint, CameraThatSees(*this)).Hits(*this);
}

// ---- the hierarchy

const Class& UiTransform::ChildPlaceClass() const { return Class::Of<UiTransform>(); }

void UiTransform::OnChildrenChanged() {
    if (Owner().IsStored()) return;
    Canvas::ContentChanged(*this);
    if (Owner().IsActiveInHierarchy()) Layout::ChildrenChanged(*this);
}

void UiTransform::OnFieldsWritten() {
    Transform::OnFieldsWritten();
    // Fields written this way have not gone through Write, so a resize is found by comparing with
    // the size last told to the watches.
    if (Size() != _toldSize) ResizedFromOutside();
}

} // namespace engine
