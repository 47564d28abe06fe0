// What sliders and scrollbars share: a handle that runs along a track in one of four directions.
#pragma once

#include "engine/ui/widgets/Control.h"

namespace engine {

// Where the value grows to.
ENUM_HERE(TrackDirection, right, left, up, down)

class Track : public Control, public IPointerDown, public IPointerUp, public IDragBegin, public IDrag {
public:
    TrackDirection Direction() const { return _direction; }
    void SetDirection(TrackDirection direction);
    const Ref<UiTransform>& Handle() const { return _handle; }

protected:
    virtual float Share() const = 0;       // where the handle stands, 0 to 1
    virtual float HandleShare() const = 0; // how much of the track it covers; 0: it keeps its size
    virtual void MoveTo(float share) = 0;  // someone dragged it there
    virtual void Show();                   // places the handle

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent&) override { ShowPressed(false); }
    void OnDragBegin(PointerEvent&) override {}
    void OnDrag(PointerEvent& event) override;
    void OnCreated() override { Show(); }
    void OnFieldsWritten() override;

    bool IsUpright() const { return _direction >= TrackDirection::up; }
    bool IsReversed() const { return _direction == TrackDirection::left || _direction == TrackDirection::down; }
    // Spans a rectangle from one share of its parent to another, along the track.
    void Span(UiTransform& rect, float from, float to) const;

    TrackDirection _direction = TrackDirection::right;
    Ref<UiTransform> _handle;

private:
    float ShareAt(Vec2 screenPoint) const;
    float _grip = 0; // from the handle's middle to the finger, as a share
};

} // namespace engine
