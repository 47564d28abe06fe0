// Shows text: see engine/text/Markup.h for the tags that it may hold. Sizes are right at once, in stored templates and
// without a window too. Writing the text that it has costs nothing. Over the scene give it a shadow or an outline.
#pragma once

#include "engine/text/TextLayout.h"
#include "engine/ui/canvas/Graphic.h"
#include "engine/ui/layout/Layout.h"
#include "engine/ui/layout/Padding.h"

namespace engine {

class Text : public Graphic, public ILayoutSized {
public:
    Text() {
        BuildsColour();
        AlignsToPixels();
    }

    const String& GetText() const { return _text; } // a class cannot have a member of its own name
    void SetText(const String& text) { Set(_text, text, true); }
    float Size() const { return _size; }
    void SetSize(float size) { Set(_size, size, true); }
    bool Bold() const { return _bold; }
    void SetBold(bool bold) { Set(_bold, bold, true); }
    engine::Align Align() const { return _align; }
    void SetAlign(engine::Align align) { Set(_align, align, false); }
    bool Wrap() const { return _wrap; }
    void SetWrap(bool wrap) { Set(_wrap, wrap, true); }
    TextOverflow Overflow() const { return _overflow; }
    void SetOverflow(TextOverflow overflow) { Set(_overflow, overflow, false); }
    bool Markup() const { return _markup; }
    void SetMarkup(bool on) { Set(_markup, on, true); }
    const Ref<engine::Font>& Font() const { return _font; }
    void SetFont(Ref<engine::Font> font) { Set(_font, font, true); }
    ::Colour Outline() const { return _outline; } // invisible: none
    void SetOutline(::Colour colour) { Set(_outline, colour, false); }
    ::Colour Shadow() const { return _shadow; }
    void SetShadow(::Colour colour) { Set(_shadow, colour, false); }

    float PreferredWidth() const { return Read().Width(); } // without wrapping
    float PreferredHeight(float width) const { return Read().Height(_wrap ? width : NoLimit); }
    float PreferredHeight() const { return PreferredHeight(Place().Width()); }
    LayoutSize ContentSize(Axis axis) const override;
    bool IsCut() const { return Placed().IsCut(); }

    // Where everything stands in the present rectangle, counted from its lower left corner.
    const TextLayout& Placed() const;

protected:
    void Build(Mesh2D& mesh) override;
    void OnFieldsWritten() override;

private:
    static constexpr float NoLimit = 1e9f;
    template <class T> void Set(T& field, const T& value, bool resizes) {
        if (field == value) return;
        field = value;
        Redraw();
        if (resizes) ContentResized();
    }
    const TextLayout& Read() const; // shapes the text if it changed

    String _text = "";
    float _size = 27;
    bool _bold = false;
    engine::Align _align = engine::Align::Left;
    bool _wrap = false;
    TextOverflow _overflow = TextOverflow::show;
    bool _markup = true;
    Ref<engine::Font> _font;
    ::Colour _outline{0, 0, 0, 0}, _shadow{0, 0, 0, 0};

    mutable TextLayout _layout;
    mutable String _readText; // what `_layout` was read from
    mutable TextStyle _readStyle;
};

} // namespace engine
