/*
 * Keeps two tables of 32 entries: the names of the layers and, as bit masks, which layers each
 * collides with. Layers::Read fills both from the configuration, and later lookups and the text
 * form of a LayerSet depend on that. Named logs an unknown name and returns -1; Set then skips it,
 * while the text form throws.
 */
#include "engine/core/Layers.h"

#include "base/Log.h"
#include "engine/core/App.h"

#include <nlohmann/json.hpp>
#include <unordered_set>

namespace engine {

namespace layers {

static String names[32];
static uint32_t collides[32];

} // namespace layers

int Layers::Named(std::string_view name) {
    for (int i = 0; i < 32; i++)
        if (layers::names[i] == name) return i;
    // Remembers the names already reported, so a lookup repeated every frame logs once.
    static std::unordered_set<std::string> reported;
    if (reported.insert(std::string(name)).second) Log::Error("No layer \"{}\"", name);
    return -1;
}

const String& Layers::Name(int layer) { return layers::names[layer & 31]; }

LayerSet Layers::Set(std::initializer_list<std::string_view> names) {
    LayerSet set;
    for (std::string_view name : names)
        if (int layer = Named(name); layer >= 0) set.bits |= 1u << layer;
    return set;
}

// The masks by 31 keep index and shift within the table: layer 33 is treated as layer 1.
bool Layers::Collide(int a, int b) { return layers::collides[a & 31] >> (b & 31) & 1; }
void Layers::SetCollide(int a, int b, bool collide) {
    auto set = [collide](int of, int with) {
        if (collide)
            layers::collides[of & 31] |= 1u << (with & 31);
        else
            layers::collides[of & 31] &= ~(1u << (with & 31));
    };
    set(a, b);
    set(b, a);
}

void Layers::Read() {
    for (int i = 0; i < 32; i++) {
        layers::names[i] = "";
        // All pairs collide until the configuration excludes them.
        layers::collides[i] = ~0u;
    }
    // Holds only when no layers are configured, as the first configured name also goes to entry 0.
    layers::names[0] = "Default";
    const nlohmann::json& config = App::Config();
    size_t count = 0;
    for (const auto& name : config.value("layers", nlohmann::json::array())) {
        if (count == 32) throw FormatError("engine.json: more than 32 layers");
        layers::names[count++] = name.get<std::string>();
    }
    for (const auto& pair : config.value("layersThatDoNotCollide", nlohmann::json::array())) {
        int a = Named(pair.at(0).get<std::string>()), b = Named(pair.at(1).get<std::string>());
        if (a >= 0 && b >= 0) SetCollide(a, b, false);
    }
}

LayerSet TextForm<LayerSet>::Read(std::string_view text) {
    LayerSet set;
    while (!text.empty()) {
        size_t end = std::min(text.find(' '), text.size());
        std::string_view name = text.substr(0, end);
        // For "Ground Sky" the space is at 6, so 7 characters go. At the last name the minimum
        // stops at the end of the text.
        text.remove_prefix(std::min(end + 1, text.size()));
        if (name.empty() || name == "Nothing") continue;
        if (name == "Everything") return Layers::Everything;
        int layer = Layers::Named(name);
        if (layer < 0) throw FormatError(fmt::format("no layer \"{}\"", name));
        set.bits |= 1u << layer;
    }
    return set;
}
std::string TextForm<LayerSet>::Write(const LayerSet& set) {
    if (set == Layers::Everything) return "Everything";
    std::string text;
    for (int i = 0; i < 32; i++)
        if (set.Has(i))
            text += (text.empty() ? "" : " ") +
                    (Layers::Name(i).IsNullOrEmpty() ? std::to_string(i) : Layers::Name(i).Std());
    return text.empty() ? "Nothing" : text;
}

} // namespace engine
