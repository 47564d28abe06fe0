/*
 * Tells tags from text and rewrites texts so that only the wanted tags remain. Read alone decides
 * what a tag is: OnlyColours and Plain ask it at their place in the text, then step over the whole
 * tag or over a single byte. Literal and OnlyColours disarm a "<" by putting a word joiner behind
 * it, and Plain takes that joiner out again. Nothing is kept between calls.
 */
#include "engine/text/Markup.h"

#include <charconv>

namespace engine::Markup {
namespace {

// Stands behind a "<" that is meant as such: takes no room, and no tag has it.
constexpr std::string_view WordJoiner = "\u2060";

std::optional<float> ReadNumber(std::string_view text) {
    float number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The conversion stops at the first character that it cannot use, and it also reads "inf" and
    // "nan". So the whole text must be used up and the number finite: "12px" gives nothing.
    if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(number)) return {};
    return number;
}

Tag ReadValue(std::string_view name, std::string_view value) {
    Tag tag;
    if (name == "color") {
        std::optional<Colour> colour = ReadColour(value);
        if (colour) tag = {.kind = Kind::Colour, .colour = *colour};
    } else if (name == "size") {
        bool percent = value.ends_with('%');
        if (percent) value.remove_suffix(1);
        std::optional<float> size = ReadNumber(value);
        // "80%" comes here as 80 with percent set, and the bounds hold for both forms. Outside
        // them the kind stays None, and the tag is treated as text.
        if (size && *size > 0 && *size <= 1000) tag = {.kind = Kind::Size, .percent = percent, .number = *size};
    } else if (name == "sprite index") {
        std::optional<float> index = ReadNumber(value);
        if (index && *index >= 0 && *index < 65536) tag = {.kind = Kind::Sprite, .number = std::floor(*index)};
    }
    return tag;
}

void AppendLiteral(std::string& out, std::string_view text) {
    for (char c : text) {
        out += c;
        if (c == '<') out += WordJoiner;
    }
}

} // namespace

std::optional<Colour> ReadColour(std::string_view text) {
    static constexpr std::pair<std::string_view, uint32_t> names[] = {
        {"white", 0xFFFFFF},  {"black", 0x000000},  {"red", 0xFF0000},  {"green", 0x00FF00}, {"blue", 0x0000FF},
        {"yellow", 0xFFEB04}, {"orange", 0xFFA500}, {"grey", 0x808080}, {"cyan", 0x00FFFF}};
    for (auto& [name, rgb] : names)
        if (text == name) return Colour::Hex(rgb);
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return {};
    uint32_t value = 0;
    auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), value, 16);
    if (error != std::errc() || end != text.data() + text.size()) return {};
    // "#FF000080" is read as 0xFF000080: the shift leaves 0xFF0000, and the low byte gives the
    // alpha, 128 / 255 or about 0.5. Eight digits, the most that the length check lets through,
    // just fit into 32 bits.
    return text.size() == 7 ? Colour::Hex(value) : Colour::Hex(value >> 8, static_cast<float>(value & 255) / 255.f);
}

Tag Read(std::string_view text) {
    // The ">" must lie within the first 40 bytes, so a lone "<" never leads to a search through a
    // long text.
    size_t end = text.substr(0, 40).find('>');
    if (text.empty() || text[0] != '<' || end == std::string_view::npos) return {};
    std::string_view inside = text.substr(1, end - 1);
    Tag tag;
    if (inside == "b")
        tag.kind = Kind::Bold;
    else if (inside == "/b")
        tag = {.kind = Kind::Bold, .closes = true};
    else if (inside == "/color")
        tag = {.kind = Kind::Colour, .closes = true};
    else if (inside == "/size")
        tag = {.kind = Kind::Size, .closes = true};
    else if (size_t equals = inside.find('='); equals != std::string_view::npos)
        tag = ReadValue(inside.substr(0, equals), inside.substr(equals + 1));
    // Comes last, because the assignments above replace the whole tag. It is set for kind None
    // too, so callers must look at the kind before they use the length.
    tag.length = end + 1;
    return tag;
}

String Literal(std::string_view text) {
    if (text.find('<') == std::string_view::npos) return String(text);
    std::string out;
    AppendLiteral(out, text);
    return out;
}

String OnlyColours(std::string_view text) {
    std::string out;
    int open = 0;
    for (size_t at = 0; at < text.size();) {
        Tag tag = Read(text.substr(at));
        // A closing tag counts only when this text opened a colour itself; otherwise it would end
        // a colour of the text around it. Colours still open at the end are closed below for the
        // same reason.
        bool keeps = tag.kind == Kind::Colour && (!tag.closes || open > 0);
        if (keeps) open += tag.closes ? -1 : 1;
        size_t length = keeps ? tag.length : 1;
        if (keeps)
            out += text.substr(at, length);
        else
            AppendLiteral(out, text.substr(at, length));
        at += length;
    }
    while (open-- > 0) out += "</color>";
    return out;
}

String Plain(std::string_view text) {
    if (text.find('<') == std::string_view::npos) return String(text);
    std::string out;
    int open[5] = {};
    while (!text.empty()) {
        Tag tag = Read(text);
        int& level = open[static_cast<int>(tag.kind)];
        // The same rule as in the layout: a closing tag with nothing of its kind open is text. The
        // kind is the index into open, so that array needs a place for each kind.
        if (tag.kind != Kind::None && (!tag.closes || level > 0)) {
            level += tag.closes ? -1 : 1;
            text.remove_prefix(tag.length);
        } else if (text.starts_with(WordJoiner)) {
            text.remove_prefix(WordJoiner.size());
        } else {
            out += text[0];
            text.remove_prefix(1);
        }
    }
    return out;
}

} // namespace engine::Markup
