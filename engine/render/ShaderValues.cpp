/*
 * Turns the names of shader values into numbers and keeps tables of values sorted by them. A text
 * is looked up once, when a ShaderName is made; after that the tables compare numbers alone.
 * Reading goes through Find and writing through Place, and both search by halving, so `_values`
 * must stay in order.
 */
#include "engine/render/ShaderValues.h"

#include "engine/render/Texture.h"

#include <algorithm>
#include <deque>
#include <unordered_map>

namespace engine {

namespace {
struct ShaderNames {
    std::unordered_map<std::string_view, int> numbers;
    std::deque<String> texts; // keeps its items in place
};
ShaderNames& AllShaderNames() {
    static ShaderNames names;
    return names;
}
} // namespace

ShaderName::ShaderName(std::string_view name) {
    ShaderNames& all = AllShaderNames();
    auto found = all.numbers.find(name);
    if (found == all.numbers.end()) {
        // The map's key is a view into the text stored here, so the text comes first and must stay
        // where it is. Its place in the deque is the number: the first name gets 0.
        all.texts.push_back(String(name));
        found = all.numbers.emplace(all.texts.back().View(), static_cast<int>(all.texts.size()) - 1).first;
    }
    _number = found->second;
}

const String& ShaderName::Text() const { return AllShaderNames().texts[static_cast<size_t>(_number)]; }

const ShaderValues::Entry* ShaderValues::Find(ShaderName name) const {
    auto at = std::lower_bound(_values.begin(), _values.end(), name.Number(),
                               [](const Entry& e, int n) { return e.name.Number() < n; });
    return at != _values.end() && at->name == name ? &*at : nullptr;
}

ShaderValues::Entry& ShaderValues::Place(ShaderName name) {
    auto at = std::lower_bound(_values.begin(), _values.end(), name.Number(),
                               [](const Entry& e, int n) { return e.name.Number() < n; });
    // The search stops at the first number that is not smaller, so inserting there keeps the
    // order: with 2, 5 and 9 present, 7 goes before 9. The returned reference holds only until the
    // next insertion or removal.
    if (at == _values.end() || at->name != name) at = _values.insert(at, {name, Vec4()});
    return *at;
}

void ShaderValues::SetVector(ShaderName name, Vec4 value) { Place(name).value = value; }
void ShaderValues::Set(ShaderName name, const Mat4& value) { Place(name).value = value; }
void ShaderValues::Set(ShaderName name, Ref<Texture> value) { Place(name).value = std::move(value); }
void ShaderValues::Set(ShaderName name, std::vector<Vec4> values) { Place(name).value = std::move(values); }
void ShaderValues::SetArray(ShaderName name, std::span<const Vec4> values) {
    auto& value = Place(name).value;
    // Another kind of value is replaced by an empty array first, or std::get would throw. An array
    // that is there already keeps its memory.
    if (!std::holds_alternative<std::vector<Vec4>>(value)) value = std::vector<Vec4>();
    std::get<std::vector<Vec4>>(value).assign(values.begin(), values.end());
}
void ShaderValues::Remove(ShaderName name) {
    std::erase_if(_values, [name](const Entry& e) { return e.name == name; });
}

} // namespace engine
