/*
 * Draws text in two stages that share one cached layout: Read shapes the string when the text or
 * style differs from last time, and Placed then fits the result into the present rectangle.
 * Preferred sizes need only the first stage, drawing and IsCut need both.
 */
#include "engine/ui/widgets/Text.h"

#include "engine/text/TextDrawing.h"
#include "engine/ui/canvas/Surface.h"
#include "engine/ui/widgets/Control.h"

namespace engine {

const TextLayout& Text::Read() const {
    TextStyle style{_font, _size, _bold, _markup};
    // A null _readText means nothing was read yet, so a null text is recorded as an empty one.
    if (_readText.IsNull() || _readText != _text || _readStyle != style) {
        _readText = _text.IsNull() ? String("") : _text;
        _readStyle = style;
        _layout.Read(_readText, style);
    }
    return _layout;
}

const TextLayout& Text::Placed() const {
    Read();
    // Done on every call, because the rectangle, alignment, wrapping and overflow are not part of
    // what Read compares.
    _layout.Place(Place().Size(), AlignShare(_align), _wrap, _overflow);
    return _layout;
}

LayoutSize Text::ContentSize(Axis axis) const {
    float size = axis == Axis::Horizontal ? PreferredWidth() : PreferredHeight();
    return {0, size, 0};
}

void Text::Build(Mesh2D& mesh) {
    if (_text.IsNullOrEmpty()) return;
    float alpha = Colour().a * Control::FadeOf(Owner());
    Ref<Canvas> canvas = Canvas::RootOf(Owner());
    constexpr float pixelsInWorld = 2; // nobody knows how near the camera comes
    // Outline and shadow fade along with the letters: at a text alpha of 0.5, an outline of 0.8 is
    // drawn with 0.4.
    DrawText(Placed(), Place().Rect().Min(),
             {.colour = Colour().WithAlpha(alpha),
              .outline = _outline.WithAlpha(_outline.a * alpha),
              .shadow = _shadow.WithAlpha(_shadow.a * alpha),
              .pixels = canvas && canvas->Kind() != CanvasKind::world
                            ? Surface::Fineness(canvas->Place().InverseMatrix() * Place().Matrix(), canvas->Scale())
                            : pixelsInWorld},
             mesh);
}

void Text::OnFieldsWritten() {
    Graphic::OnFieldsWritten();
    ContentResized();
}

COMPONENT(Text, BASE(Graphic), FIELD(_text), FIELD(_size), FIELD(_bold), FIELD(_align), FIELD(_wrap), FIELD(_overflow),
          FIELD(_markup), FIELD(_font), FIELD(_outline), FIELD(_shadow), HANDLER(SetText), HANDLER(SetSize),
          HANDLER(SetBold))

} // namespace engine
