#include "engine/drive/DriveTarget.h"

#include "engine/core/Scenes.h"
#include "engine/core/Tags.h"
#include "engine/drive/Sight.h"
#include "engine/render/Screen.h"
#include "engine/ui/canvas/Canvas.h"

namespace engine {

namespace {

template <class Visit> void VisitActive(const Object& object, const Visit& visit) {
    if (!object.IsActiveInHierarchy()) return;
    visit(object);
    for (Transform* child : object.Place().Children()) VisitActive(child->Owner(), visit);
}

// Whether a path ends with these names; one that begins with a slash is the whole.
bool PathEndsWith(const Object& object, std::string_view names) {
    size_t slash = names.rfind('/');
    std::string_view last = slash == names.npos ? names : names.substr(slash + 1);
    if (object.Name() != last) return false;
    Ref<Object> parent = object.Parent();
    if (slash == 0) return !parent;
    return slash == names.npos || (parent && PathEndsWith(*parent, names.substr(0, slash)));
}

bool IsScreen(const Object& object) {
    Ref<Object> parent = object.Parent();
    Ref<Canvas> canvas = parent ? parent->Find<Canvas>() : Ref<Canvas>();
    return canvas && canvas->IsRoot();
}

} // namespace

// ---- words

void DriveWords::SkipBlanks() {
    while (_left.starts_with(' ') || _left.starts_with('\t')) _left.remove_prefix(1);
    while (_left.ends_with(' ') || _left.ends_with('\t') || _left.ends_with('\r')) _left.remove_suffix(1);
}

// Up to the next blank outside of quotes.
std::string DriveWords::Next(std::string_view wanted) {
    if (_left.empty()) throw FormatError(fmt::format("{} is missing", wanted));
    bool quoted = false;
    size_t end = 0;
    for (; end < _left.size() && (quoted || (_left[end] != ' ' && _left[end] != '\t')); end++) {
        if (_left[end] == '\\' && quoted)
            end++;
        else if (_left[end] == '"')
            quoted = !quoted;
    }
    if (quoted) throw FormatError("a closing quote is missing");
    std::string word(_left.substr(0, end));
    _left.remove_prefix(std::min(end, _left.size()));
    SkipBlanks();
    return word;
}

bool DriveWords::Take(std::string_view word) {
    if (!_left.starts_with(word) || (_left.size() > word.size() && _left[word.size()] != ' ')) return false;
    _left.remove_prefix(word.size());
    SkipBlanks();
    return true;
}

float DriveWords::Seconds(std::optional<float> otherwise) {
    if (_left.empty() && otherwise) return *otherwise;
    float seconds = TextForm<float>::Read(Next("a number of seconds"));
    if (!(seconds >= 0)) throw FormatError("seconds count from 0");
    return seconds;
}

Vec2 DriveWords::Point() { return TextForm<Vec2>::Read(Next("a point X,Y")); }

static String Unquote(std::string_view word) {
    if (word.size() < 2 || !word.starts_with('"') || !word.ends_with('"')) throw FormatError("a text stands in quotes");
    std::string text;
    for (size_t i = 1; i + 1 < word.size(); i++) {
        if (word[i] != '\\')
            text += word[i];
        else
            text += word[++i] == 'n' ? '\n' : word[i];
    }
    return text;
}

String DriveWords::Quoted() { return Unquote(Next("a text")); }

// ---- targets

DriveTarget DriveTarget::Read(DriveWords& words) {
    DriveTarget target;
    if (words.Take("at")) {
        target._kind = Point;
        target._point = words.Point();
        target._text = Format("at {:g},{:g}", target._point.x, target._point.y);
        return target;
    }
    bool screen = words.Take("screen");
    std::string word = words.Next("a target");
    target._text = screen ? "screen " + word : word;
    size_t number = word.rfind('#');
    if (number != word.npos && word.find('"', number) == word.npos) {
        target._number = TextForm<int>::Read(std::string_view(word).substr(number + 1));
        if (target._number < 1) throw FormatError("matches count from 1");
        word.resize(number);
    }
    target._kind = screen ? Screen : word.starts_with("tag:") ? Tag : word.starts_with("text:") ? Written : Path;
    if (target._kind == Tag) word.erase(0, 4);
    if (target._kind == Written) word.erase(0, 5);
    target._name = word.starts_with('"') || target._kind == Written ? Unquote(word) : String(word);
    if (target._name.IsNullOrEmpty()) throw FormatError("a target needs a name");
    return target;
}

DriveTarget DriveTarget::Read(const String& text) {
    DriveWords words(text);
    DriveTarget target = Read(words);
    if (!words.IsEmpty()) throw FormatError(fmt::format("\"{}\" is more than a target", text));
    return target;
}

Vec2 DriveTarget::ToScreen(Vec2 units) { return units / Vec2(1920, 1080) * engine::Screen::Size(); }

bool DriveTarget::Matches(const Object& object) const {
    switch (_kind) {
    case Path: return PathEndsWith(object, _name);
    case Screen: return object.Name() == _name && IsScreen(object);
    case Written: return Sight::TextOn(object) == _name;
    default: return false;
    }
}

std::vector<Ref<Object>> DriveTarget::Visible() const {
    std::vector<Ref<Object>> found;
    if (_kind == Tag) {
        found = Tags::All(_name);
    } else {
        auto take = [&](const Object& object) {
            if (Matches(object)) found.emplace_back(const_cast<Object*>(&object));
        };
        for (const Ref<Object>& root : Scenes::Roots()) VisitActive(*root, take);
    }
    std::erase_if(found, [](const Ref<Object>& object) { return !Sight::IsVisible(*object); });
    return found;
}

bool DriveTarget::IsVisible() const { return Visible().size() >= static_cast<size_t>(std::max(_number, 1)); }

Ref<Object> DriveTarget::Find(String& reason) const {
    std::vector<Ref<Object>> found = Visible();
    size_t wanted = _number > 0 ? static_cast<size_t>(_number) : 1;
    if (found.size() < wanted) {
        reason = found.empty() ? String("it is not visible") : Format("only {} are visible", found.size());
        return {};
    }
    if (_number == 0 && found.size() > 1) {
        reason = Format("{} match: {}, {}{}", found.size(), Sight::PathOf(*found[0]), Sight::PathOf(*found[1]),
                        found.size() > 2 ? " …" : "");
        return {};
    }
    return found[wanted - 1];
}

} // namespace engine
