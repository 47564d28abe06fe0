// Places what layout groups hold, once a frame where something changed. The pass goes in four steps: children say how
// wide they want to be, parents set widths; then the same for heights, since a text's height follows from its width.
#pragma once

#include "engine/ui/layout/UiTransform.h"

namespace engine {

enum class Axis : uint8_t { Horizontal, Vertical };

// How much room something wants along an axis. Flexible is its share of what is left over.
struct LayoutSize {
    float minimum = 0, preferred = 0, flexible = 0;
};

// Whatever knows the size of its content: texts, images, layout groups.
class ILayoutSized {
public:
    virtual LayoutSize ContentSize(Axis axis) const = 0;

protected:
    ~ILayoutSized() = default;
};

class Layout {
public:
    // Lays out everything below at once, in place of waiting for the end of the frame.
    static void Rebuild(UiTransform& rect);
    static void Rebuild(const Ref<UiTransform>& rect) { Rebuild(*rect); }
    // The content or the size of this place changed, so groups above must look again.
    static void MarkDirty(const UiTransform& place);
    static bool IsRunning();

    // What the content on this object wants: its LayoutElement goes first, then the largest of the others.
    static LayoutSize ContentSize(const UiTransform& place, Axis axis);

private:
    friend class Canvas;
    friend class UiTransform;
    static void ChildrenChanged(const UiTransform& place);
    static bool Run(); // false when nothing was to do
};

} // namespace engine
