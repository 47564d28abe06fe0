// How templates write rectangles: rect="bottom-right 320x96 at -24,24", or anchors, pivot, at and size apart.
#include "engine/ui/layout/Padding.h"
#include "engine/ui/layout/UiTransform.h"

#include <charconv>

namespace engine {

namespace recttext {

// The order must match that of Align, since an index here is cast to Align and back: "left" is at
// 3, as is Align::Left.
static constexpr std::string_view Places[] = {"top-left", "top",         "top-right", "left",        "centre",
                                              "right",    "bottom-left", "bottom",    "bottom-right"};

[[noreturn]] static void Refuse(std::string_view expected, std::string_view found) {
    throw FormatError(fmt::format("expected {}, found \"{}\"", expected, found));
}

// The words are views into `text`, so they may be used only as long as it lives. Blank text gives
// an empty list.
static std::vector<std::string_view> Words(std::string_view text) {
    std::vector<std::string_view> words;
    for (size_t at = 0; (at = text.find_first_not_of(" \t\n", at)) != std::string_view::npos;) {
        size_t end = std::min(text.find_first_of(" \t\n", at), text.size());
        words.push_back(text.substr(at, end - at));
        at = end;
    }
    return words;
}

static std::optional<Align> PlaceNamed(std::string_view name) {
    auto found = std::find(std::begin(Places), std::end(Places), name);
    return found == std::end(Places) ? std::nullopt : std::optional(static_cast<Align>(found - std::begin(Places)));
}

static Vec2 SizeFrom(std::string_view text) {
    size_t cross = text.find('x');
    if (cross == std::string_view::npos) Refuse("a size such as 320x96", text);
    return {TextForm<float>::Read(text.substr(0, cross)), TextForm<float>::Read(text.substr(cross + 1))};
}

} // namespace recttext

Padding TextForm<Padding>::Read(std::string_view text) {
    // Without a comma or a space the text is a single number for all sides; otherwise four are
    // read, in the order left, top, right, bottom.
    if (text.find_first_of(", ") == std::string_view::npos) {
        float all = TextForm<float>::Read(text);
        return {all, all, all, all};
    }
    Vec4 sides = TextForm<Vec4>::Read(text);
    return {sides.x, sides.y, sides.z, sides.w};
}
std::string TextForm<Padding>::Write(const Padding& p) {
    return fmt::format("{},{},{},{}", p.left, p.top, p.right, p.bottom);
}

Align TextForm<Align>::Read(std::string_view text) {
    if (auto align = recttext::PlaceNamed(text)) return *align;
    recttext::Refuse("a place such as top-left or centre", text);
}
// The value is used as an index, so it has to be one of the nine named places.
std::string TextForm<Align>::Write(Align value) { return std::string(recttext::Places[static_cast<size_t>(value)]); }

// stretch [left,top,right,bottom] | EDGE thickness | PLACE WxH, the last two with an optional "at x,y"
void UiTransform::ReadRect(std::string_view text) {
    using namespace recttext;
    std::vector<std::string_view> words = Words(text);
    if (words.empty()) Refuse("stretch or a place", text);
    if (words[0] == "stretch") {
        if (words.size() > 2) Refuse("stretch left,top,right,bottom", text);
        // Since ReadRect has split at blanks, the four insets must stand in one word. "stretch
        // 10,20,30,40" becomes the offsets (10, 40) for the lower left and (-30, -20) for the
        // upper right. The pivot stays as it was, unlike with a named place.
        Padding inset = words.size() > 1 ? TextForm<Padding>::Read(words[1]) : Padding();
        return Stretch({inset.left, inset.bottom}, {-inset.right, -inset.top});
    }
    std::optional<Align> place = PlaceNamed(words[0]);
    if (!place) Refuse("stretch or a place such as top-left", words[0]);
    Vec2 share = AlignShare(*place), min = share, max = share, size;
    bool isStrip = words.size() > 1 && words[1].find('x') == std::string_view::npos && words[1] != "at";
    if (isStrip) {
        // "top 40" stretches the anchors over x, from (0, 1) to (1, 1), and puts 40 into the y
        // size. "left 40" does the same with the axes swapped.
        int across = share.x == 0.5f ? 0 : 1; // top and bottom run from left to right
        // A strip needs exactly one share of 0.5. The centre has two and a corner none, so a lone
        // number after them is refused.
        if ((share.x == 0.5f) == (share.y == 0.5f)) Refuse("a size such as 320x96", words[1]);
        min[across] = 0, max[across] = 1;
        size[1 - across] = TextForm<float>::Read(words[1]);
    } else if (words.size() > 1 && words[1] != "at") {
        size = SizeFrom(words[1]);
    } else {
        // A place without a size keeps the present size delta, so "centre at 0,10" only moves the
        // rectangle and its anchors and pivot.
        size = _sizeDelta;
    }
    // In "top at 0,-8" the word "at" comes second, in "top 40 at 0,-8" third. Exactly one word
    // must follow it, so a blank inside the pair is refused.
    size_t at = words.size() > 1 && words[1] == "at" ? 1 : 2;
    Vec2 position;
    if (words.size() > at) {
        if (words[at] != "at" || words.size() != at + 2) Refuse("at x,y", text);
        position = TextForm<Vec2>::Read(words[at + 1]);
    }
    // Nothing is written until all words have been read, so text that is refused leaves the
    // rectangle as it was.
    SetAnchors(min, max);
    SetPivot(share);
    SetSizeDelta(size);
    SetAnchoredPosition(position);
}

bool UiTransform::ReadPlacement(std::string_view name, std::string_view text) {
    if (name == "rect") {
        ReadRect(text);
    } else if (name == "anchors") {
        // One comma means two numbers, for the one-argument SetAnchors. Otherwise four are read:
        // minimum x and y, then maximum x and y.
        if (std::count(text.begin(), text.end(), ',') == 1) {
            SetAnchors(TextForm<Vec2>::Read(text));
        } else {
            Vec4 shares = TextForm<Vec4>::Read(text);
            SetAnchors({shares.x, shares.y}, {shares.z, shares.w});
        }
    } else if (name == "pivot") {
        SetPivot(TextForm<Vec2>::Read(text));
    } else if (name == "at") {
        SetAnchoredPosition(TextForm<Vec2>::Read(text));
    } else if (name == "size") {
        // This sets the size delta, which is the full size only where the anchors meet; with
        // anchors apart it is added to the parent's share.
        SetSizeDelta(text.find('x') == std::string_view::npos ? TextForm<Vec2>::Read(text) : recttext::SizeFrom(text));
    } else {
        return Transform::ReadPlacement(name, text);
    }
    return true;
}

} // namespace engine
