// Named values that shaders read. A value is looked up in the renderer's block, then in its material, then among the
// global ones; all three are such tables.
#pragma once

#include "base/Ref.h"
#include "base/String.h"
#include "base/Vec.h"

#include <concepts>
#include <span>
#include <variant>
#include <vector>

namespace engine {

class Texture;

// The name of a shader value as a number. Code that runs each frame keeps it: static const ShaderName scale("_Scale");
class ShaderName {
public:
    ShaderName(const char* name) : ShaderName(std::string_view(name)) {}
    ShaderName(const String& name) : ShaderName(name.View()) {}
    ShaderName(std::string_view name);
    bool operator==(const ShaderName&) const = default;
    int Number() const { return _number; }
    const String& Text() const;

private:
    int _number;
};

class ShaderValues : public Referable {
public:
    void Set(ShaderName name, float value) { SetVector(name, {value, 0, 0, 0}); }
    void Set(ShaderName name, int value) { SetVector(name, {static_cast<float>(value), 0, 0, 0}); }
    void Set(ShaderName name, Vec2 value) { SetVector(name, {value.x, value.y, 0, 0}); }
    void Set(ShaderName name, Vec3 value) { SetVector(name, {value, 0}); }
    void Set(ShaderName name, Vec4 value) { SetVector(name, value); }
    void Set(ShaderName name, Colour value) { SetVector(name, {value.r, value.g, value.b, value.a}); }
    void Set(ShaderName name, const Mat4& value);
    void Set(ShaderName name, Ref<Texture> value);
    void Set(ShaderName name, std::vector<Vec4> values);          // an array
    void SetArray(ShaderName name, std::span<const Vec4> values); // the same in the memory of the last one
    void Set(ShaderName name, std::nullptr_t) { Set(name, Ref<Texture>()); }

    // Get<float>("_Scale"), also int, Vec2, Vec3, Vec4, Colour, Mat4, Ref<Texture>, std::vector<Vec4>. A missing one
    // gives T().
    template <class T> T Get(ShaderName name) const;
    bool Has(ShaderName name) const { return Find(name) != nullptr; }
    void Remove(ShaderName name);
    void Clear() { _values.clear(); }
    bool IsEmpty() const { return _values.empty(); }

    struct Entry {
        ShaderName name;
        std::variant<Vec4, Mat4, Ref<Texture>, std::vector<Vec4>> value;
    };
    const std::vector<Entry>& All() const { return _values; }
    const Entry* Find(ShaderName name) const;

private:
    void SetVector(ShaderName name, Vec4 value);
    Entry& Place(ShaderName name);

    std::vector<Entry> _values; // by number
};

template <class T> T ShaderValues::Get(ShaderName name) const {
    const Entry* entry = Find(name);
    if constexpr (std::same_as<T, Mat4> || std::same_as<T, Ref<Texture>> || std::same_as<T, std::vector<Vec4>>) {
        const T* value = entry ? std::get_if<T>(&entry->value) : nullptr;
        return value ? *value : T();
    } else {
        const Vec4* value = entry ? std::get_if<Vec4>(&entry->value) : nullptr;
        if (!value) return T();
        if constexpr (std::is_arithmetic_v<T>)
            return static_cast<T>(value->x);
        else if constexpr (std::same_as<T, Vec2>)
            return {value->x, value->y};
        else if constexpr (std::same_as<T, Vec3>)
            return value->XYZ();
        else if constexpr (std::same_as<T, Colour>)
            return {value->x, value->y, value->z, value->w};
        else
            return *value;
    }
}

} // namespace engine
