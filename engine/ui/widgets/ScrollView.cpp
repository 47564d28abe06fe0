/*
 * Moves `_content` under the viewport by drag, wheel, scrollbar, code and its own momentum. Each
 * of these works out a step per axis from `ReachOf` and hands it to `MoveContent`. `OnLateFrame`
 * then measures the finger's speed or glides, and compares the rectangles with the last ones. Only
 * there are the bars updated and `OnChange` raised, so several moves in a frame are reported once.
 */
#include "engine/ui/widgets/ScrollView.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/maths/Smooth.h"
#include "engine/ui/layout/Layout.h"

namespace engine {
namespace {

constexpr float WheelStep = 90; // units a notch
constexpr float LeastSpeed = 1; // slower than that it stands

// Beyond its ends the content follows the finger less and less, and never as far as the view is wide.
float Stretched(float pull, float view) {
    // In a view of 100 a pull of 100 moves the content (1 - 1 / 1.55) * 100, about 35.5.
    return std::copysign((1 - 1 / (std::abs(pull) * 0.55f / view + 1)) * view, pull);
}
// Undoes `Stretched`: 35.5 in a view of 100 gives 100 again. The share stops at 0.99, as 1 would
// divide by zero.
float PullFor(float stretched, float view) {
    float share = std::min(std::abs(stretched) / view, 0.99f);
    return std::copysign((1 / (1 - share) - 1) * view / 0.55f, stretched);
}

} // namespace

UiTransform& ScrollView::Viewport() const { return _viewport ? *_viewport : UiTransform::Of(*this); }

ScrollView::Reach ScrollView::ReachOf(int axis) const {
    Rect view = ViewRect(), content = _content->BoundsIn(Viewport());
    float from = view.Min()[axis], room = view.Size()[axis] - content.Size()[axis];
    // A content of 300 in a view from 0 to 100 has room -200, so its lower edge may lie between
    // -200 and 0. The view counts as at least 1 because it is a divisor in `Stretched`.
    Reach reach{content.Min()[axis], from + room, from, std::max(1.f, view.Size()[axis])};
    if (room >= 0) reach.least = reach.most = from + room * _content->Pivot()[axis]; // it fits: stays at its own side
    return reach;
}

// Lower edge at `most` is 0, at `least` 1. An axis on which the content fits keeps its default,
// left or top; beyond the ends the result leaves 0 to 1.
Vec2 ScrollView::Position() const {
    Vec2 position{0, 1};
    if (!_content) return position;
    for (int axis = 0; axis < 2; axis++) {
        Reach reach = ReachOf(axis);
        if (reach.most > reach.least) position[axis] = (reach.most - reach.at) / (reach.most - reach.least);
    }
    return position;
}

void ScrollView::SetPosition(Vec2 position) {
    if (!_content || !std::isfinite(position.x) || !std::isfinite(position.y)) return;
    Vec2 by;
    for (int axis = 0; axis < 2; axis++) {
        Reach reach = ReachOf(axis);
        // With a range of -200 to 0, position 0.5 means an edge at -100; from -50 that is a step
        // of -50.
        if (reach.most > reach.least) by[axis] = reach.most - position[axis] * (reach.most - reach.least) - reach.at;
    }
    // Leftover speed would carry the content away from the place just set.
    _speed = {};
    MoveContent(by);
}

void ScrollView::MoveContent(Vec2 by) {
    if (by != Vec2()) _content->SetAnchoredPosition(_content->AnchoredPosition() + by);
}

void ScrollView::OnCreated() {
    // Listens to `OnDragged` and not to the bar's `OnChange`, which `ShowBars` also sets off when
    // it writes the value.
    if (_horizontalBar) _horizontalBar->OnDragged.Subscribe(this, [this](float value) { OnBarDragged(0, value); });
    if (_verticalBar) _verticalBar->OnDragged.Subscribe(this, [this](float value) { OnBarDragged(1, value); });
}

void ScrollView::OnBarDragged(int axis, float value) {
    Vec2 position = Position();
    position[axis] = value;
    SetPosition(position);
}

void ScrollView::OnDisabled() {
    // Left set, it would make `OnDragBegin` refuse every later drag.
    _dragged = false;
    _passesTo = nullptr;
    _speed = {};
}

void ScrollView::OnStarted() {
    if (!_content || _position == Vec2(-1, -1)) return;
    // The position is a share of the content's size, so the layout has to be done first.
    Layout::Rebuild(_content);
    SetPosition(_position);
}

void ScrollView::OnFieldsWritten() {
    if (_position != Vec2(-1, -1)) SetPosition(_position);
}

// ---- fingers and the wheel

void ScrollView::OnDragBegin(PointerEvent& event) {
    if (_dragged || !_content) return;
    Vec2 way = event.Position - event.PressPosition;
    int axis = std::abs(way.y) > std::abs(way.x);
    Reach reach = ReachOf(axis);
    // A drag along an axis that is off or has nothing to scroll goes to the outer view, as when a
    // vertical list inside a sideways one is pulled sideways. Without an outer view this one keeps
    // it.
    bool follows = (axis ? _vertical : _horizontal) && reach.least != reach.most;
    _passesTo = follows ? nullptr : Outer();
    if (_passesTo) return _passesTo->OnDragBegin(event);
    _dragged = true;
    _finger = event.Id;
    // Starts where the finger is now, so the way it went before the drag began causes no jump.
    _fingerAt = Viewport().ToLocal(event.Position);
    _speed = _fingerMoved = {};
}

Ref<ScrollView> ScrollView::Outer() const {
    // The search starts at the parent, or it would find this view itself.
    Ref<Object> parent = Owner().Parent();
    return parent ? parent->Find<ScrollView>(Up) : nullptr;
}

void ScrollView::OnDrag(PointerEvent& event) {
    if (_passesTo) return _passesTo->OnDrag(event);
    if (!_dragged || event.Id != _finger || !_content) return;
    Vec2 at = Viewport().ToLocal(event.Position), moved;
    for (int axis = 0; axis < 2; axis++) moved[axis] = DragStep(axis, at[axis] - _fingerAt[axis], _movement);
    _fingerAt = at;
    // Adds up over all drag events of a frame; `OnLateFrame` makes the speed from it.
    _fingerMoved += moved;
    MoveContent(moved);
}

void ScrollView::OnDragEnd(PointerEvent& event) {
    if (_passesTo) _passesTo->OnDragEnd(event);
    _passesTo = nullptr;
    if (event.Id == _finger) _dragged = false;
}

void ScrollView::OnScroll(PointerEvent& event) {
    if (!_content) return;
    Vec2 notches = event.Wheel;
    // A view that only goes sideways leaves the wheel to an outer view. With none, a wheel of y -1
    // becomes x 1 and moves the content 90 units left.
    if (!_vertical && notches.x == 0) {
        if (Ref<ScrollView> outer = Outer()) return outer->OnScroll(event);
        notches.x = -notches.y;
    }
    // The wheel does not stretch an elastic view beyond its ends.
    ScrollMovement movement = _movement == ScrollMovement::free ? _movement : ScrollMovement::clamped;
    _speed = {};
    MoveContent({DragStep(0, -notches.x * WheelStep, movement), DragStep(1, -notches.y * WheelStep, movement)});
}

float ScrollView::DragStep(int axis, float by, ScrollMovement movement) const {
    if (by == 0 || !(axis ? _vertical : _horizontal)) return 0;
    if (movement == ScrollMovement::free) return by;
    Reach reach = ReachOf(axis);
    if (reach.least == reach.most) return 0;
    if (movement == ScrollMovement::clamped) return std::clamp(reach.at + by, reach.least, reach.most) - reach.at;
    // Turns the present stretch back into the pull behind it before adding the step. In a view of
    // 100 the first 100 past the end move 35.5, the next 100 only 16.9, however many steps they
    // come in.
    float pulled = reach.Rest() + PullFor(reach.Beyond(), reach.view) + by,
          rest = std::clamp(pulled, reach.least, reach.most);
    return rest + Stretched(pulled - rest, reach.view) - reach.at;
}

// ---- by itself

void ScrollView::Glide(float seconds) {
    Vec2 by;
    for (int axis = 0; axis < 2; axis++) {
        Reach reach = ReachOf(axis);
        float& speed = _speed[axis];
        bool bounded = _movement != ScrollMovement::free;
        if (bounded && std::abs(reach.Beyond()) > 0.01f) {
            float to = reach.Rest();
            // An elastic view eases back over several frames; a clamped one takes the resting
            // place at once.
            if (_movement == ScrollMovement::elastic) to = Smooth(reach.at, to, speed, _elasticity, NoLimit, seconds);
            if (std::abs(to - reach.Rest()) < 0.1f && std::abs(speed) < LeastSpeed * 10) {
                to = reach.Rest();
                speed = 0;
            }
            by[axis] = to - reach.at;
        } else if (speed != 0) {
            // The power makes the slowing independent of the frame rate: at 0.1 a speed of 1000 is
            // 100 after a second.
            speed *= _inertia ? std::pow(_deceleration, seconds) : 0;
            if (std::abs(speed) < LeastSpeed) speed = 0;
            by[axis] = speed * seconds;
            // An elastic view may run past its end here; the branch above brings it back in later
            // frames.
            if (_movement != ScrollMovement::clamped) continue;
            by[axis] = std::clamp(reach.at + by[axis], reach.least, reach.most) - reach.at;
            // The step was cut short, so the end is reached.
            if (by[axis] != speed * seconds) speed = 0;
        }
    }
    MoveContent(by);
}

void ScrollView::OnLateFrame() {
    if (!_content) return;
    // A long frame would otherwise throw the content far in one step.
    float seconds = std::min(Time::RealDelta, 1 / 6.f);
    if (_dragged) {
        // Blends in a share of this frame's speed, 0.2 at 50 frames a second, so one uneven frame
        // does not decide the throw and a finger held still lets it fade.
        if (seconds > 0) _speed += (_fingerMoved / seconds - _speed) * std::min(1.f, seconds * 10);
        _fingerMoved = {};
    } else {
        if (_speed != Vec2()) StopUnderFinger();
        Glide(seconds);
    }
    Rect view = ViewRect(), content = _content->BoundsIn(Viewport());
    if (view == _lastView && content == _lastContent) return;
    ShowBars();
    OnChange(Position());
    // A listener may have taken the content away.
    if (!_content) return;
    // Measured again, so that what a listener moved is not reported as another change next frame.
    _lastView = ViewRect();
    _lastContent = _content->BoundsIn(Viewport());
}

void ScrollView::StopUnderFinger() {
    for (const Touch& touch : Input::Touches())
        if (touch.Phase == TouchPhase::Began && Viewport().Contains(touch.Position)) _speed = {};
}

void ScrollView::ShowBars() {
    Vec2 position = Position(),
         size = ViewRect().Size() / Vec2(std::max(1.f, _content->Width()), std::max(1.f, _content->Height()));
    const Ref<Scrollbar>* bars[] = {&_horizontalBar, &_verticalBar};
    for (int axis = 0; axis < 2; axis++) {
        if (!*bars[axis]) continue;
        Scrollbar& bar = **bars[axis];
        // The bar hides when the content fits; the margin allows for rounding.
        bar.Owner().SetActive(size[axis] < 0.999f);
        bar.SetSize(size[axis]);
        bar.SetValue(position[axis]);
    }
}

COMPONENT(ScrollView, FIELD(_content), FIELD(_viewport), FIELD(_horizontalBar), FIELD(_verticalBar), FIELD(_position),
          FIELD(_movement), FIELD(_elasticity), FIELD(_inertia), FIELD(_deceleration), FIELD(_horizontal),
          FIELD(_vertical), EVENT(OnChange, "change"), HANDLER(SetPositionX), HANDLER(SetPositionY), HANDLER(Stop))

} // namespace engine
