#include "server/game/Bots.h"

#include <iterator>

namespace server::Bots {

uint64_t Mixed(uint64_t seed) {
    seed += 0x9E3779B97F4A7C15;
    seed = (seed ^ seed >> 30) * 0xBF58476D1CE4E5B9;
    seed = (seed ^ seed >> 27) * 0x94D049BB133111EB;
    return seed ^ seed >> 31;
}

String Name(uint64_t seed) {
    static constexpr const char* first[] = {"Iron",  "Deep", "Cold",  "Grey",  "Salty", "Silent", "Old",   "Lucky",
                                            "Black", "Red",  "North", "Storm", "Rusty", "Quick",  "Brave", "Lone"};
    static constexpr const char* second[] = {"Pike",  "Anchor",   "Kraken",  "Marlin", "Squall",  "Harpoon",
                                             "Heron", "Barnacle", "Otter",   "Tide",   "Narwhal", "Sailor",
                                             "Reef",  "Shark",    "Captain", "Eel"};
    uint64_t bits = Mixed(seed);
    String name = Format("{}{}", first[bits % std::size(first)], second[bits / 16 % std::size(second)]);
    return bits >> 8 & 1 ? Format("{}{}", name, (bits >> 9) % 99 + 1) : name;
}

Guid Id(uint64_t seed) {
    std::array<uint8_t, 16> bytes;
    for (size_t i = 0; i < 16; i += 8) {
        uint64_t bits = Mixed(seed + i);
        for (size_t j = 0; j < 8; j++) bytes[i + j] = static_cast<uint8_t>(bits >> 8 * j);
    }
    return Guid(std::span<const uint8_t>(bytes));
}

// The seed, seven bytes that check it, and the league.
Guid Rival::Id() const {
    std::array<uint8_t, 16> bytes;
    for (size_t i = 0; i < 8; i++) {
        bytes[i] = static_cast<uint8_t>(seed >> 8 * i);
        bytes[8 + i] = static_cast<uint8_t>(Mixed(seed) >> 8 * i);
    }
    bytes[15] = static_cast<uint8_t>(league);
    return Guid(std::span<const uint8_t>(bytes));
}

std::optional<Rival> Rival::Of(const Guid& id) {
    Bytes bytes = id.ToByteArray();
    Rival rival{0, bytes[15]};
    for (size_t i = 0; i < 8; i++) rival.seed |= static_cast<uint64_t>(bytes.Span()[i]) << 8 * i;
    return rival.Id() == id ? std::optional(rival) : std::nullopt;
}

} // namespace server::Bots
