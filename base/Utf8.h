// Reading and writing UTF-8, for whoever needs characters instead of bytes.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace utf8 {

constexpr char32_t Broken = 0xFFFD;

// Takes the first character off `text`; a broken sequence gives U+FFFD and costs one byte. `text` must not be empty.
char32_t Next(std::string_view& text);
void Append(std::string& text, char32_t character);
size_t Count(std::string_view text); // characters
size_t Utf16Units(std::string_view text);
std::string_view CutUtf16(std::string_view text, size_t units); // the longest start with at most so many units
std::u16string ToUtf16(std::string_view text);
std::string FromUtf16(std::u16string_view text);
char32_t Lower(char32_t character); // Latin, Greek and Cyrillic letters
char32_t Upper(char32_t character);

} // namespace utf8
