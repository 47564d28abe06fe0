// Fonts are families of font files, listed in assets/config/engine.json. A text asks its own family first, then the
// others in the order of that list, for each character: so any mixture of scripts shows.
#pragma once

#include "base/Ref.h"
#include "base/String.h"

#include <memory>
#include <optional>

struct hb_blob_t;
struct hb_font_t;
struct FT_FaceRec_;

namespace engine {

// One font file. Lengths are shares of the text size.
class FontFace {
public:
    FontFace(const std::string& path, int index, bool thickens);
    FontFace(const FontFace&) = delete;
    ~FontFace();

    int Index() const { return _index; }        // counts all faces, below 256
    bool Thickens() const { return _thickens; } // a regular font that stands in for a missing bold one
    bool Has(char32_t character) const;
    hb_font_t* Shapes() const { return _shapes; }
    FT_FaceRec_* Outlines() const { return _outlines; }
    float Unit() const { return _unit; } // of the numbers that `Shapes` gives
    float LineHeight() const { return _lineHeight; }
    float Baseline() const { return _baseline; } // above the lower edge of a line; capitals stand in its middle

private:
    int _index;
    bool _thickens;
    hb_blob_t* _file;
    hb_font_t* _shapes = nullptr;
    FT_FaceRec_* _outlines = nullptr;
    float _unit = 1, _lineHeight = 1.2f, _baseline = 0.25f;
};

class Font : public Referable {
public:
    // By family name, such as "Play". A missing one gives none and a log line.
    static Ref<Font> Named(std::string_view name);
    static const Font& Standard(); // the first of the list

    Font(String name, String regular, String bold)
        : _name(std::move(name)), _files{std::move(regular), std::move(bold)} {}

    const String& Name() const { return _name; }
    // The first face that has the character, beginning with this family; this family's own when none has it.
    const FontFace& For(char32_t character, bool bold) const;
    const FontFace& Face(bool bold) const; // throws when no font is installed at all

private:
    const FontFace* Own(bool bold) const; // read when first asked for

    String _name;
    String _files[2];
    mutable std::unique_ptr<FontFace> _faces[2];
    mutable bool _tried[2] = {};
};

} // namespace engine
