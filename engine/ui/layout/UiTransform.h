// The place of an object in the interface: a rectangle tied to its parent's. Anchors are points of the parent, as
// shares from 0 (left, bottom) to 1; the pivot is a point of the rectangle itself, and the origin of its own space.
// Everything read follows at once from what was written; only layout groups wait for the end of the frame.
#pragma once

#include "engine/core/Transform.h"

#include <array>

namespace engine {

class Canvas;
class CanvasGroup;
class Clip;
class Graphic;
class Surface;
class UiTransform;

// Told once a frame, before drawing, when the rectangle moved or changed its size. Graphics and layout groups are.
class RectWatch {
public:
    virtual ~RectWatch();

protected:
    virtual void OnRectChanged(bool resized) = 0;
    void WatchRect(UiTransform& place);
    void UnwatchRect();

private:
    friend class UiTransform;
    UiTransform* _watched = nullptr;
    RectWatch* _nextWatch = nullptr;
};

class UiTransform : public Transform {
public:
    // Of an object or component in the interface. Throws when it has an ordinary place.
    static UiTransform& Of(const Object& object);
    static UiTransform& Of(const Component& component) { return Of(component.Owner()); }

    Vec2 AnchorMin() const { return _anchorMin; }
    Vec2 AnchorMax() const { return _anchorMax; }
    Vec2 Pivot() const { return _pivot; }
    Vec2 AnchoredPosition() const { return _anchoredPosition; } // from the anchors' point at `Pivot` to the pivot
    Vec2 SizeDelta() const { return _sizeDelta; }               // how much larger it is than its anchors' rectangle
    Vec2 LowerLeftOffset() const { return _anchoredPosition - _sizeDelta * _pivot; }
    Vec2 UpperRightOffset() const { return LowerLeftOffset() + _sizeDelta; }

    void SetAnchorMin(Vec2 share) { Write(_anchorMin, share); }
    void SetAnchorMax(Vec2 share) { Write(_anchorMax, share); }
    void SetAnchors(Vec2 min, Vec2 max);
    void SetAnchors(Vec2 both) { SetAnchors(both, both); }
    void SetPivot(Vec2 share) { Write(_pivot, share); }
    void SetAnchoredPosition(Vec2 position) { Write(_anchoredPosition, position); }
    void SetSizeDelta(Vec2 delta) { Write(_sizeDelta, delta); }
    void SetLowerLeftOffset(Vec2 offset);                    // the upper right corner stays
    void SetUpperRightOffset(Vec2 offset);                   // the lower left corner stays
    void Stretch(Vec2 lowerLeft = {}, Vec2 upperRight = {}); // over the whole parent, with these offsets

    Vec2 Size() const; // the resulting one
    float Width() const { return Size().x; }
    float Height() const { return Size().y; }
    void SetSize(Vec2 size); // whatever the anchors are
    void SetWidth(float width) { SetSize({width, Height()}); }
    void SetHeight(float height) { SetSize({Width(), height}); }

    ::Rect Rect() const;                             // in its own space
    std::array<Vec3, 4> WorldCorners() const;        // lower left, upper left, upper right, lower right
    ::Rect BoundsIn(const UiTransform& other) const; // in the other's space
    UiTransform* ParentRect() const;                 // none for the root of a canvas
    Vec2 ParentSize() const;

    using Transform::ToLocal;
    // A screen point in this rectangle's space, through the camera that draws its canvas.
    Vec2 ToLocal(Vec2 screenPoint) const;
    bool Contains(Vec2 screenPoint) const; // lower edges belong to it, upper ones do not
    bool IsClip() const { return _clip; }  // cuts off what its children show outside

    bool ReadPlacement(std::string_view name, std::string_view text) override;
    const Class& ChildPlaceClass() const override;
    ~UiTransform() override;

protected:
    Vec3 LocalPoint() const override;
    void MoveTo(Vec3 local) override;
    void OnChildrenChanged() override;
    void OnCreated() override;
    void OnFieldsWritten() override;

private:
    friend class Canvas;
    friend class CanvasGroup;
    friend class CanvasScaler;
    friend class Clip;
    friend class Graphic;
    friend class Layout;
    friend class LayoutGroup;
    friend class RectWatch;
    friend class Surface;

    void Write(Vec2& field, Vec2 value);
    Vec2 AnchorPoint() const; // in the parent's space
    void FitCanvas() const;
    void ReadRect(std::string_view text);
    void ResizedFromOutside(); // groups above have to look again
    static void TellWatches();

    Vec2 _anchorMin{0.5f, 0.5f}, _anchorMax{0.5f, 0.5f}, _pivot{0.5f, 0.5f};
    Vec2 _anchoredPosition, _sizeDelta{100, 100};
    Vec2 _toldSize{-1, -1};
    uint16_t _driven = 0; // what a layout group writes here, see `Driven`
    mutable bool _canvasSought = false, _layoutListed = false;
    mutable Transform* _knownParent = nullptr;
    mutable UiTransform* _parentRect = nullptr;
    RectWatch* _watches = nullptr;
    // The enabled ones on this object; graphics are linked in the order of their enabling.
    Graphic* _graphics = nullptr;
    Canvas* _canvas = nullptr;
    CanvasGroup* _group = nullptr;
    Clip* _clip = nullptr;
};

} // namespace engine
