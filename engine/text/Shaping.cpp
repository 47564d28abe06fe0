/*
 * Shapes a word when it is first asked for in a face, and answers later calls from a map. Shape
 * looks for the face's index together with the bytes of the word and calls ShapeNow only when it
 * finds nothing. The map and the HarfBuzz buffer live on between calls, and results are references
 * into the map.
 */
#include "engine/text/Shaping.h"

#include <algorithm>
#include <hb.h>
#include <unordered_map>

namespace engine {
namespace shaping {

struct Key {
    int face;
    std::string_view word;
};
struct KeptKey {
    int face;
    std::string word;
    // Lets one hash and one comparison serve both kinds of key, so looking up a word makes no copy
    // of it.
    operator Key() const { return {face, word}; }
};
struct KeyHash {
    using is_transparent = void;
    size_t operator()(const Key& key) const {
        return std::hash<std::string_view>()(key.word) * 31 + static_cast<size_t>(key.face);
    }
};
struct KeyEqual {
    using is_transparent = void;
    bool operator()(const Key& a, const Key& b) const { return a.face == b.face && a.word == b.word; }
};

constexpr size_t MostWords = 20000; // some 5 MB; then it begins anew

std::vector<ShapedGlyph> ShapeNow(const FontFace& face, std::string_view word) {
    static hb_buffer_t* buffer = hb_buffer_create();
    // One buffer serves all words, so the text, script and direction of the last one must go
    // before the next is added.
    hb_buffer_reset(buffer);
    hb_buffer_add_utf8(buffer, word.data(), static_cast<int>(word.size()), 0, static_cast<int>(word.size()));
    hb_buffer_guess_segment_properties(buffer);
    hb_shape(face.Shapes(), buffer, nullptr, 0);

    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
    std::vector<ShapedGlyph> glyphs(count);
    float unit = face.Unit();
    // After shaping, codepoint holds the glyph's number in the font, no longer a character. The
    // cluster is a byte offset, because the word was added as UTF-8.
    for (unsigned i = 0; i < count; i++)
        glyphs[i] = {infos[i].codepoint, infos[i].cluster, static_cast<float>(places[i].x_advance) * unit,
                     static_cast<float>(places[i].x_offset) * unit, static_cast<float>(places[i].y_offset) * unit};
    return glyphs;
}

} // namespace shaping

const std::vector<ShapedGlyph>& Shape(const FontFace& face, std::string_view word) {
    static std::unordered_map<shaping::KeptKey, std::vector<ShapedGlyph>, shaping::KeyHash, shaping::KeyEqual> words;
    auto found = words.find(shaping::Key{face.Index(), word});
    if (found != words.end()) return found->second;
    // This ends every reference handed out before, which is why a result may not be held over
    // another call.
    if (words.size() >= shaping::MostWords) words.clear();
    return words.emplace(shaping::KeptKey{face.Index(), std::string(word)}, shaping::ShapeNow(face, word))
        .first->second;
}

} // namespace engine
