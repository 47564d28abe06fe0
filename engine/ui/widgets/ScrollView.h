// A window onto something larger that people move with a finger, the wheel or scrollbars.
//
// Lists that recycle their rows shift the content and write to the scrollbars while they hear `OnChange`. So a drag
// goes by steps, the speed belongs to the finger and not to the content's place, and what a listener wrote stays.
#pragma once

#include "engine/ui/canvas/PointerEvents.h"
#include "engine/ui/widgets/Scrollbar.h"

namespace engine {

ENUM_HERE(ScrollMovement,
          free,    // anywhere
          elastic, // springs back at the ends
          clamped)

class ScrollView : public Behaviour, public IDragBegin, public IDrag, public IDragEnd, public IScroll {
public:
    Event<Vec2> OnChange; // the position, after drag, inertia, spring-back and writes from code

    Vec2 Position() const; // x 0 = left, y 1 = top
    void SetPosition(Vec2 position);
    void SetPositionX(float x) { SetPosition({x, Position().y}); }
    void SetPositionY(float y) { SetPosition({Position().x, y}); }
    Vec2 Speed() const { return _speed; } // units a second
    void SetSpeed(Vec2 speed) { _speed = speed; }
    void Stop() { _speed = {}; }
    bool IsDragged() const { return _dragged; }

    const Ref<UiTransform>& Content() const { return _content; }
    void SetContent(Ref<UiTransform> content) { _content = content; }
    UiTransform& Viewport() const;
    Rect ViewRect() const { return Viewport().Rect(); }
    const Ref<Scrollbar>& HorizontalBar() const { return _horizontalBar; }
    const Ref<Scrollbar>& VerticalBar() const { return _verticalBar; }
    ScrollMovement Movement() const { return _movement; }
    void SetMovement(ScrollMovement movement) { _movement = movement; }
    bool Horizontal() const { return _horizontal; }
    void SetHorizontal(bool on) { _horizontal = on; }
    bool Vertical() const { return _vertical; }
    void SetVertical(bool on) { _vertical = on; }

protected:
    void OnCreated() override;
    void OnStarted() override;
    void OnDisabled() override;
    void OnLateFrame() override;
    void OnFieldsWritten() override;
    void OnDragBegin(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnDragEnd(PointerEvent& event) override;
    void OnScroll(PointerEvent& event) override;

private:
    // Along one axis: where the content's lower edge is, and between what it rests.
    struct Reach {
        float at, least, most, view;
        float Rest() const { return std::clamp(at, least, most); }
        float Beyond() const { return at - Rest(); }
    };
    Reach ReachOf(int axis) const;
    void MoveContent(Vec2 by);
    float DragStep(int axis, float by, ScrollMovement movement) const; // how far it follows
    void Glide(float seconds);
    void StopUnderFinger();
    void ShowBars();
    void OnBarDragged(int axis, float value);
    Ref<ScrollView> Outer() const; // a list within a list

    Ref<UiTransform> _content, _viewport;
    Ref<Scrollbar> _horizontalBar, _verticalBar;
    Vec2 _position{-1, -1}; // only read from templates
    ScrollMovement _movement = ScrollMovement::elastic;
    float _elasticity = 0.15f;
    bool _inertia = true;
    float _deceleration = 0.1f; // share of the speed left after a second
    bool _horizontal = true, _vertical = true;

    Ref<ScrollView> _passesTo; // hears the present drag in place of this one
    Vec2 _speed, _fingerAt, _fingerMoved;
    bool _dragged = false;
    int _finger = 0;
    Rect _lastView, _lastContent;
};

} // namespace engine
