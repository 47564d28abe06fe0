// Base of everything that places its children by a rule: rows, columns, grids, and groups of the game's own. Override
// the four steps that you need; before writing to a child, say what you write with `Drives`, so that it does not count
// as a change from outside. A disabled group leaves its children where they are.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/ui/layout/Layout.h"
#include "engine/ui/layout/Padding.h"

namespace engine {

// What a group decides for a child. Combine with |.
enum class Driven : uint16_t {
    None = 0,
    X = 1,
    Y = 2,
    Position = 3,
    Anchors = 4,
    Pivot = 8,
    Width = 16,
    Height = 32,
    Size = 48,
    Rotation = 64,
};
constexpr Driven operator|(Driven a, Driven b) {
    return static_cast<Driven>(static_cast<uint16_t>(a) | static_cast<uint16_t>(b));
}

class LayoutGroup : public Behaviour, public ILayoutSized, private RectWatch {
public:
    engine::Padding Padding() const { return _padding; }
    void SetPadding(engine::Padding padding) { Set(_padding, padding); }
    engine::Align Align() const { return _align; }
    void SetAlign(engine::Align align) { Set(_align, align); }

    UiTransform& Place() const { return static_cast<UiTransform&>(Component::Place()); }
    // Children that take part, in order: active, and not left out by their LayoutElement.
    std::vector<UiTransform*> Items() const;
    LayoutSize ContentSize(Axis axis) const override { return _content[static_cast<int>(axis)]; }
    void MarkDirty(); // a value of this group changed: lay out again at the end of the frame

protected:
    friend class Layout;
    virtual void InputHorizontal() {} // call SetContentSize: how wide the content is
    virtual void SetHorizontal() {}   // write x and width of the children
    virtual void InputVertical() {}
    virtual void SetVertical() {}

    void SetContentSize(Axis axis, LayoutSize size);
    void Drives(UiTransform& child, Driven properties);
    void ReleaseDriven(); // of all children: their values are their own again
    // Puts a child at a distance from the left or top edge and, with a size of 0 or more, sizes it.
    void PutItem(UiTransform& child, Axis axis, float fromEdge, float size = -1);

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFieldsWritten() override { MarkDirty(); }

    template <class T> void Set(T& field, const T& value) {
        if (field == value) return;
        field = value;
        MarkDirty();
    }

    engine::Padding _padding;
    engine::Align _align = engine::Align::TopLeft;

    LayoutSize _content[2]; // by axis

private:
    void OnRectChanged(bool resized) override;
};

} // namespace engine
