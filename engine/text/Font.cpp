/*
 * Loads the font families named in the configuration and finds a face for each character. For asks
 * the family's own face first and then the others in list order; Face and For both go through Own,
 * which opens a file when it is first needed and remembers failures. A FontFace holds the same
 * file twice, for shaping with HarfBuzz and for outlines with FreeType.
 */
#include "engine/text/Font.h"

#include "base/Log.h"
#include "engine/core/App.h"

#include <array>
#include <ft2build.h>
#include FT_FREETYPE_H
#include <hb-ot.h>
#include <nlohmann/json.hpp>

namespace engine {
namespace fonts {

FT_Library Library() {
    // If this throws, the static stays unset and the next call tries again.
    static FT_Library library = [] {
        FT_Library made = nullptr;
        if (FT_Init_FreeType(&made)) throw Error("FreeType does not start");
        return made;
    }();
    return library;
}

// Families in the order in which characters are looked for. Never freed: texts may outlive everything else.
const std::vector<Ref<Font>>& All() {
    static const auto& all = *new std::vector<Ref<Font>>([] {
        std::vector<Ref<Font>> list;
        for (const nlohmann::json& font : App::Config().at("fonts"))
            list.push_back(New<Font>(String(font.at("name").get<std::string>()),
                                     String(font.at("regular").get<std::string>()),
                                     String(font.value("bold", std::string()))));
        if (list.empty()) throw FormatError("engine.json lists no fonts");
        return list;
    }());
    return all;
}

// Files are written as below a folder of fonts; the assets may bring their own.
std::string PathOf(const String& file) {
    for (const std::filesystem::path& folder : {App::AssetFolder() / "fonts", std::filesystem::path("/usr/share/fonts"),
                                                std::filesystem::path("/usr/local/share/fonts")}) {
        // With an error code, a folder that cannot be read counts as one without the file instead
        // of throwing.
        std::error_code error;
        if (std::filesystem::is_regular_file(folder / file.CStr(), error)) return folder / file.CStr();
    }
    return {};
}

} // namespace fonts

// Both libraries read the bytes in `_file` without a copy, so the blob has to outlive them.
FontFace::FontFace(const std::string& path, int index, bool thickens)
    : _index(index), _thickens(thickens), _file(hb_blob_create_from_file(path.c_str())) {
    unsigned size = 0;
    const char* bytes = hb_blob_get_data(_file, &size);
    if (FT_New_Memory_Face(fonts::Library(), reinterpret_cast<const FT_Byte*>(bytes), size, 0, &_outlines)) {
        // No destructor runs for an object whose constructor throws, so the blob is released by
        // hand.
        hb_blob_destroy(_file);
        throw FormatError(path + ": not a font");
    }
    hb_face_t* face = hb_face_create(_file, 0);
    _shapes = hb_font_create(face);
    _unit = 1.f / static_cast<float>(hb_face_get_upem(face));
    // Gives up this function's hold; `_shapes` keeps the face alive.
    hb_face_destroy(face);

    _lineHeight = std::max(1.f, static_cast<float>(_outlines->ascender - _outlines->descender) * _unit);
    hb_codepoint_t capital = 0;
    hb_glyph_extents_t box{};
    if (hb_font_get_nominal_glyph(_shapes, 'H', &capital)) hb_font_get_glyph_extents(_shapes, capital, &box);
    // Centres the capital H in the line; 0.7 stands in when the font has none. A line of 1.2 with
    // capitals of 0.7 has its baseline at (1.2 - 0.7) / 2 = 0.25.
    float height = box.y_bearing > 0 ? static_cast<float>(box.y_bearing) * _unit : 0.7f;
    _baseline = (_lineHeight - height) / 2;
}

// The FreeType face goes before the blob whose bytes it reads.
FontFace::~FontFace() {
    hb_font_destroy(_shapes);
    FT_Done_Face(_outlines);
    hb_blob_destroy(_file);
}

bool FontFace::Has(char32_t character) const {
    constexpr char32_t NoBreakSpace = 0xA0; // for which the shaper takes the space
    hb_codepoint_t glyph;
    return hb_font_get_nominal_glyph(_shapes, character == NoBreakSpace ? U' ' : character, &glyph);
}

Ref<Font> Font::Named(std::string_view name) {
    for (const Ref<Font>& font : fonts::All())
        if (font->_name == name) return font;
    // Remembers names already reported, so a text that asks again and again logs one line.
    static std::vector<String> told;
    if (std::find(told.begin(), told.end(), name) == told.end()) {
        told.emplace_back(name);
        Log::Warning("No font \"{}\"", name);
    }
    return {};
}

const Font& Font::Standard() { return *fonts::All().front(); }

const FontFace* Font::Own(bool bold) const {
    static int count = 0;
    if (bold && _files[1].IsNullOrEmpty()) {
        // A family without a bold file opens its regular one again as a separate face. It needs an
        // index of its own, because GlyphPage keeps images by index and draws this face thicker.
        if (!_tried[1] && Own(false)) _faces[1] = std::make_unique<FontFace>(fonts::PathOf(_files[0]), count++, true);
        _tried[1] = true;
    }
    if (!_tried[bold]) {
        // Set before the file is opened, so a damaged one throws once and from then on counts as
        // missing.
        _tried[bold] = true;
        std::string path = fonts::PathOf(_files[bold]);
        if (path.empty())
            Log::Error("Font file {} is not installed", _files[bold]);
        else
            _faces[bold] = std::make_unique<FontFace>(path, count++, false);
    }
    return _faces[bold].get();
}

// When this family has no usable file, the result belongs to the first other family that has one.
const FontFace& Font::Face(bool bold) const {
    if (const FontFace* own = Own(bold)) return *own;
    for (const Ref<Font>& font : fonts::All())
        if (const FontFace* face = font->Own(bold)) return *face;
    throw Error("No font is installed; packages fonts-play, fonts-dejavu-core and fonts-droid-fallback have them");
}

const FontFace& Font::For(char32_t character, bool bold) const {
    const FontFace& own = Face(bold);
    // ASCII stays with the own face without a search, so a control character the font lacks does
    // not switch families.
    if (character < 0x80 || own.Has(character)) return own;
    for (const Ref<Font>& font : fonts::All())
        if (const FontFace* face = font->Own(bold); face && face->Has(character)) return *face;
    return own;
}

} // namespace engine
