// Caret, selection and the underline of what an input method is composing, behind the text of an input field.
#pragma once

#include "engine/ui/canvas/Graphic.h"

namespace engine {

class CaretMarks : public Graphic {
public:
    CaretMarks() { _hit = false; }

    struct Marks {
        std::vector<Rect> selection, composing;
        Rect caret;
        bool caretVisible = false;
        bool operator==(const Marks&) const = default;
    };
    // Counted from the lower left corner of the rectangle.
    void Show(Marks marks);

protected:
    void Build(Mesh2D& mesh) override;

private:
    Marks _marks;
};

} // namespace engine
