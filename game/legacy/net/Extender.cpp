/*
 * Renders a dynamic value as indented text. ToDebugString starts a fresh DebugText, whose
 * ToDebugStringInternal finds the kind held and passes it to the fitting Show; lists and maps come
 * back to it for what they contain, with a deeper indent. Lines gather in Text, and type names are
 * shortened by WithoutNamespaces.
 */
#include "game/legacy/net/Extender.h"

#include "game/legacy/net/ObjectType.h"

namespace NodeNet {

namespace {

class DebugText {
public:
    std::string Text;

    void ToDebugStringInternal(const NodeValue& value, int indent) {
        if (value.IsEmpty()) return Line(indent, "null");
        bool known = false;
        // Tries each kind in turn. TryGet wants the exact type, so the others fall through, and a
        // value of no listed kind shows just its type name.
        BinarySerialization::ForEachKind([&]<class T>(BinarySerialization::ObjectType) {
            const T* held = value.TryGet<T>();
            if (!held) return;
            known = true;
            Show(value, *held, indent);
        });
        if (!known) Line(indent, Extender::WithoutNamespaces(value.TypeName()));
    }

private:
    void Line(int indent, std::string_view line) { Text.append(indent, ' ').append(line).push_back('\n'); }
    void Field(int indent, std::string_view name, const NodeValue& value) {
        Line(indent + 2, Format("{}: {}", name, Extender::ToDebugString(value)));
    }
    // For a fixed array the type name is that of its elements, so three of int give "Array of
    // int(3 elements):".
    void Header(const NodeValue& whole, size_t count, int indent) {
        Line(indent, Format("{}{}({} elements):", whole.IsArray() ? "Array of " : "",
                            Extender::WithoutNamespaces(whole.TypeName()), count));
    }
    // Takes two to four values; the names beyond them stay unused. All values come first on one
    // line, then each on its own.
    void Components(int indent, std::array<const char*, 4> names, std::initializer_list<float> values) {
        std::vector<String> texts;
        for (float value : values) texts.push_back(Format("{}", value));
        Line(indent, "(" + String::Join(", ", texts) + ")");
        for (size_t i = 0; i < texts.size(); i++) Field(indent, names[i], texts[i]);
    }

    template <class T> void Show(const NodeValue& whole, const std::vector<T>& list, int indent) {
        Header(whole, list.size(), indent);
        // An element that is not yet a NodeValue is converted to one here, which lets one method
        // serve vectors of any kind.
        for (const T& element : list) ToDebugStringInternal(element, indent + 2);
    }
    template <class Key> void Show(const NodeValue& whole, const std::map<Key, NodeValue>& map, int indent) {
        Header(whole, map.size(), indent);
        for (const auto& [key, value] : map) {
            Line(indent + 2, Format("{}: ", key));
            ToDebugStringInternal(value, indent + 4);
        }
    }
    // Chooses by the members a type has, so the order matters: a type with width also has y, and
    // one with w has z and y too. Testing y first would show only two of their components. The
    // event branch serves all four records, each showing just the fields it has.
    template <class T> void Show(const NodeValue&, const T& v, int indent) {
        if constexpr (std::derived_from<T, NodeEvent>) {
            Line(indent, Extender::GetTypeFullName<T>());
            if constexpr (requires { v.errorCode; }) Field(indent, "errorCode", v.errorCode);
            if constexpr (requires { v.name; }) Field(indent, "name", v.name);
            if constexpr (requires { v.code; }) Field(indent, "code", v.code);
            Field(indent, "data", v.data);
        } else if constexpr (requires { v.width; }) {
            Components(indent, {"x", "y", "width", "height"}, {v.x, v.y, v.width, v.height});
        } else if constexpr (requires { v.r; }) {
            // The casts allow channels of an integer type, which a braced list of float would
            // refuse as narrowing.
            Components(indent, {"r", "g", "b", "a"}, {float(v.r), float(v.g), float(v.b), float(v.a)});
        } else if constexpr (requires { v.w; }) {
            Components(indent, {"x", "y", "z", "w"}, {v.x, v.y, v.z, v.w});
        } else if constexpr (requires { v.z; }) {
            Components(indent, {"x", "y", "z"}, {v.x, v.y, v.z});
        } else if constexpr (requires { v.y; }) {
            Components(indent, {"x", "y"}, {v.x, v.y});
        } else {
            Line(indent, Format("{}", v));
        }
    }
};

} // namespace

String Extender::ToDebugString(const NodeValue& value) {
    DebugText text;
    text.ToDebugStringInternal(value, 0);
    return text.Text;
}

// Each colon cuts back to the last '<', comma or space. In "std::vector<NodeNet::NodeValue>" the
// first drops "std", the third drops "NodeNet" after the '<', and the second of each pair finds
// nothing to cut, leaving "vector<NodeValue>".
String Extender::WithoutNamespaces(std::string_view typeName) {
    std::string name;
    for (char letter : typeName) {
        if (letter == ':')
            name.erase(name.find_last_of("<, ") + 1); // none found: from the start
        else
            name.push_back(letter);
    }
    return name;
}

} // namespace NodeNet
