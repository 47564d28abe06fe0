// Picks rooms by the properties that they show in the lobby: C0 >= 2 AND C0 <= 4 AND C4 = "1.0". A double quote inside
// a text is doubled. A test of a key that a room does not list, or of another type, fails.
#pragma once

#include "rooms/RoomState.h"

#include <compare>

namespace rooms {

class LobbyFilter {
public:
    static constexpr size_t MaxLength = 1'000;

    explicit LobbyFilter(std::string_view text); // FormatError when malformed. Empty: every room fits
    bool Fits(const PropertyTable& listed) const;

private:
    struct Test {
        std::string key;
        std::string_view op; // one of the constants in the source file
        Value value;
    };
    static bool Holds(std::strong_ordering order, std::string_view op);

    std::vector<Test> _tests;
};

} // namespace rooms
