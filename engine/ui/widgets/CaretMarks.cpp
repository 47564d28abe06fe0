/*
 * Keeps the last marks it was given and draws them as plain coloured quads.
 */
#include "engine/ui/widgets/CaretMarks.h"

namespace engine {

void CaretMarks::Show(Marks marks) {
    if (_marks == marks) return;
    _marks = std::move(marks);
    Redraw();
}

void CaretMarks::Build(Mesh2D& mesh) {
    // The space has its origin at the pivot: with a centred pivot and a width of 200, a mark at 0
    // lands at -100.
    Vec2 corner = Place().Rect().Min();
    auto add = [&](Rect rect, ::Colour colour) {
        mesh.Quad({rect.x + corner.x, rect.y + corner.y, rect.width, rect.height}, {0, 0, 1, 1}, colour);
    };
    for (const Rect& rect : _marks.selection) add(rect, ::Colour::Hex(0x3E8A8C, 0.8f));
    for (const Rect& rect : _marks.composing) add(rect, ::Colour::Hex(0x9CC9C6));
    if (_marks.caretVisible) add(_marks.caret, ::Colour::Hex(0xFFB347));
}

COMPONENT(CaretMarks, BASE(Graphic))

} // namespace engine
