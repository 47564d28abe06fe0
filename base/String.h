// Immutable text that copies share, in UTF-8. `String s;` is null, which is neither empty text nor equal to it.
// Reading a null text through a member throws; `View`, joining and formatting treat it as nothing.
#pragma once

#include "base/BlockPool.h"
#include "base/Error.h"

#include <algorithm>
#include <atomic>
#include <compare>
#include <cstdint>
#include <cstring>
#include <fmt/format.h>
#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

class String {
public:
    constexpr String() = default;
    constexpr String(std::nullptr_t) {}
    String(const char* text) : _block(text ? Make(text) : nullptr) {}
    String(std::string_view text) : _block(Make(text)) {}
    String(const std::string& text) : _block(Make(text)) {}
    String(const String& other) : _block(other._block) {
        if (_block && _block != &EmptyBlock) _block->refs.fetch_add(1, std::memory_order_relaxed);
    }
    String(String&& other) noexcept : _block(std::exchange(other._block, nullptr)) {}
    ~String() {
        if (_block) Drop();
    }
    String& operator=(const String& other) {
        String copy(other);
        std::swap(_block, copy._block);
        return *this;
    }
    String& operator=(String&& other) noexcept {
        std::swap(_block, other._block);
        return *this;
    }

    bool IsNull() const { return !_block; }
    bool IsNullOrEmpty() const { return !_block || _block->size == 0; }
    bool operator==(std::nullptr_t) const { return !_block; }

    std::string_view View() const { return _block ? std::string_view(_block->text, _block->size) : std::string_view(); }
    operator std::string_view() const { return View(); }
    const char* CStr() const { return _block ? _block->text : ""; } // ends with a zero byte
    std::string Std() const { return std::string(View()); }

    size_t Size() const { return Used().size; } // bytes
    size_t Length() const;                      // UTF-16 units, as limits on names and messages count
    char operator[](size_t index) const { return View()[index]; }

    bool StartsWith(std::string_view part) const { return Used(), View().starts_with(part); }
    bool EndsWith(std::string_view part) const { return Used(), View().ends_with(part); }
    bool Contains(std::string_view part) const { return Used(), View().find(part) != std::string_view::npos; }
    int IndexOf(std::string_view part, size_t from = 0) const; // bytes, -1 when absent
    int LastIndexOf(std::string_view part) const;
    String Substring(size_t from, size_t count = std::string_view::npos) const; // bytes
    String Replace(std::string_view what, std::string_view by) const;
    String Trim() const;
    String ToLower() const; // Latin and Cyrillic
    String ToUpper() const;
    std::vector<String> Split(char separator) const;
    static String Join(std::string_view separator, const std::vector<String>& parts);

    friend bool operator==(const String& a, const String& b) {
        if (a._block == b._block) return true;
        return a._block && b._block && a.View() == b.View();
    }
    friend bool operator==(const String& a, std::string_view b) { return a._block && a.View() == b; }
    friend bool operator==(const String& a, const std::string& b) { return a == std::string_view(b); }
    friend bool operator==(const String& a, const char* b) { return b ? a._block && a.View() == b : !a._block; }
    // By bytes; null comes first.
    friend std::strong_ordering operator<=>(const String& a, const String& b) {
        if (!a._block || !b._block) return !!a._block <=> !!b._block;
        return a.View().compare(b.View()) <=> 0;
    }
    friend String operator+(const String& a, const String& b) { return Concat(a.View(), b.View()); }
    friend String operator+(const String& a, const char* b) { return Concat(a.View(), b); }
    friend String operator+(const char* a, const String& b) { return Concat(a, b.View()); }

private:
    struct Block {
        std::atomic<int32_t> refs{1};
        uint32_t size = 0;
        char text[8] = {};
    };
    const Block& Used() const {
        if (!_block) [[unlikely]]
            detail::ThrowNull("String");
        return *_block;
    }
    void Drop();
    static Block* Make(std::string_view text);
    static size_t MemoryOf(size_t textSize) { return std::max(sizeof(Block), offsetof(Block, text) + textSize + 1); }
    static String Concat(std::string_view a, std::string_view b);

    static Block EmptyBlock;
    Block* _block = nullptr;
};

template <> struct std::hash<String> {
    using is_transparent = void;
    size_t operator()(std::string_view text) const noexcept { return std::hash<std::string_view>()(text); }
    size_t operator()(const String& text) const noexcept { return std::hash<std::string_view>()(text.View()); }
    size_t operator()(const char* text) const noexcept { return std::hash<std::string_view>()(text); }
};

template <> struct fmt::formatter<String> : fmt::formatter<std::string_view> {
    template <class Context> auto format(const String& text, Context& context) const {
        return fmt::formatter<std::string_view>::format(text.View(), context);
    }
};

// Text made by a format: Format("Level {}", level).
String FormatList(fmt::string_view format, fmt::format_args args); // out of line: it takes seconds to compile
template <class... Args> String Format(fmt::format_string<Args...> format, Args&&... args) {
    return FormatList(format, fmt::make_format_args(args...));
}

// Fills "{0}", "{1}" … of a text that came from a table or a translation. What does not fit stays as it stands.
String FillText(std::string_view format, std::initializer_list<String> values);
