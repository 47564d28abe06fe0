#include "base/String.h"

#include "base/Utf8.h"

String::Block String::EmptyBlock;

String::Block* String::Make(std::string_view text) {
    if (text.empty()) return &EmptyBlock;
    if (text.size() > 0x7fffffff) throw RangeError("A text of over 2 GB");
    auto* block = new (detail::BlockPool::Take(MemoryOf(text.size()))) Block;
    block->size = static_cast<uint32_t>(text.size());
    char* to = reinterpret_cast<char*>(block) + offsetof(Block, text);
    std::memcpy(to, text.data(), text.size());
    to[text.size()] = 0;
    return block;
}

void String::Drop() {
    if (_block == &EmptyBlock) return;
    // Who holds the only one needs no costly subtraction.
    if (_block->refs.load(std::memory_order_acquire) != 1 && _block->refs.fetch_sub(1, std::memory_order_acq_rel) != 1)
        return;
    detail::BlockPool::Give(_block, MemoryOf(_block->size));
}

String String::Concat(std::string_view a, std::string_view b) {
    std::string joined;
    joined.reserve(a.size() + b.size());
    joined.append(a).append(b);
    return String(joined);
}

size_t String::Length() const { return Used(), utf8::Utf16Units(View()); }

int String::IndexOf(std::string_view part, size_t from) const {
    Used();
    size_t at = View().find(part, from);
    return at == std::string_view::npos ? -1 : static_cast<int>(at);
}

int String::LastIndexOf(std::string_view part) const {
    Used();
    size_t at = View().rfind(part);
    return at == std::string_view::npos ? -1 : static_cast<int>(at);
}

String String::Substring(size_t from, size_t count) const {
    if (from > Used().size) detail::ThrowRange("String", static_cast<int64_t>(from), static_cast<int64_t>(Size()));
    return String(View().substr(from, count));
}

String String::Replace(std::string_view what, std::string_view by) const {
    Used();
    std::string_view rest = View();
    if (what.empty() || rest.find(what) == rest.npos) return *this;
    std::string result;
    for (size_t at; (at = rest.find(what)) != rest.npos; rest = rest.substr(at + what.size()))
        result.append(rest.substr(0, at)).append(by);
    return String(result.append(rest));
}

String String::Trim() const {
    Used();
    std::string_view text = View();
    size_t from = text.find_first_not_of(" \t\r\n\v\f");
    if (from == text.npos) return "";
    size_t to = text.find_last_not_of(" \t\r\n\v\f");
    return to - from + 1 == text.size() ? *this : String(text.substr(from, to - from + 1));
}

namespace {
String MapCharacters(std::string_view text, char32_t (*change)(char32_t)) {
    std::string result;
    result.reserve(text.size());
    while (!text.empty()) utf8::Append(result, change(utf8::Next(text)));
    return String(result);
}
} // namespace

String String::ToLower() const { return Used(), MapCharacters(View(), utf8::Lower); }
String String::ToUpper() const { return Used(), MapCharacters(View(), utf8::Upper); }

std::vector<String> String::Split(char separator) const {
    Used();
    std::vector<String> parts;
    std::string_view rest = View();
    for (size_t at; (at = rest.find(separator)) != rest.npos; rest = rest.substr(at + 1))
        parts.emplace_back(rest.substr(0, at));
    parts.emplace_back(rest);
    return parts;
}

String String::Join(std::string_view separator, const std::vector<String>& parts) {
    std::string result;
    for (size_t i = 0; i < parts.size(); i++) {
        if (i) result += separator;
        result += parts[i].View();
    }
    return String(result);
}

String FillText(std::string_view format, std::initializer_list<String> values) {
    std::string result;
    while (!format.empty()) {
        size_t open = format.find('{');
        result += format.substr(0, open);
        if (open == format.npos) break;
        format.remove_prefix(open);
        size_t close = format.find('}');
        size_t index = 0, digits = 1;
        // "{0}" and "{0:D2}" alike; the caller has formatted its values.
        while (digits < format.size() && format[digits] >= '0' && format[digits] <= '9' && digits < 4)
            index = index * 10 + static_cast<size_t>(format[digits++] - '0');
        bool fits =
            close != format.npos && digits > 1 && (digits == close || format[digits] == ':') && index < values.size();
        if (fits) {
            result += (values.begin() + index)->View();
            format.remove_prefix(close + 1);
        } else {
            result += '{';
            format.remove_prefix(1);
        }
    }
    return String(result);
}

String FormatList(fmt::string_view format, fmt::format_args args) {
    fmt::memory_buffer buffer;
    fmt::vformat_to(std::back_inserter(buffer), format, args);
    return String(std::string_view(buffer.data(), buffer.size()));
}
