// What a person takes for one character may be several code points: a letter with its accents, a flag, a family of
// emoji. Fields delete, count and cut by these, never in between. Also says where a line may break.
#pragma once

#include <cstddef>
#include <cstdint>
#include <string_view>

namespace engine::Characters {

// Bytes at which the character behind or before a place begins. Stays at the ends of the text.
size_t Next(std::string_view text, size_t at);
size_t Previous(std::string_view text, size_t at);
size_t NextWord(std::string_view text, size_t at);
size_t PreviousWord(std::string_view text, size_t at);

// The longest start made of whole characters that takes at most so many UTF-16 units.
std::string_view Cut(std::string_view text, size_t units);

bool IsSpace(char32_t character);  // one that a line may end with
bool IsHidden(char32_t character); // takes no room: joiners, marks of direction
// Whether a line may break between two neighbours, neither of which is a space.
bool MayBreak(char32_t before, char32_t after);

} // namespace engine::Characters
