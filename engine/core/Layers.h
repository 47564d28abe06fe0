// Every object has one of up to 32 layers, named in assets/config/engine.json, which also says which of them collide.
// A LayerSet is what cameras draw and what physics queries look for.
#pragma once

#include "engine/core/Types.h"

namespace engine {

struct LayerSet {
    uint32_t bits = 0;
    constexpr bool Has(int layer) const { return bits >> layer & 1; }
    constexpr LayerSet operator|(LayerSet other) const { return {bits | other.bits}; }
    constexpr LayerSet operator~() const { return {~bits}; }
    constexpr bool operator==(const LayerSet&) const = default;
};

class Layers {
public:
    static constexpr LayerSet Everything{~0u};
    static int Named(std::string_view name); // -1 and a log line for an unknown one
    static const String& Name(int layer);    // empty for one without name
    template <class... Names> static LayerSet Of(const Names&... names) { return Set({std::string_view(names)...}); }
    static bool Collide(int a, int b);
    static void SetCollide(int a, int b, bool collide);

private:
    friend class App;
    static LayerSet Set(std::initializer_list<std::string_view> names);
    static void Read(); // from engine.json
};

ENGINE_TEXT_FORM(LayerSet) // "Ground Foreground"; "Everything", "Nothing"

} // namespace engine
