/*
 * Turns the text of a lobby filter into a list of tests and checks the listed properties of a room
 * against them. The constructor reads key, comparison and literal in turn through FilterText, a
 * cursor that only moves forward and throws FormatError at the first thing out of place. Fits no
 * longer needs the text: it compares typed values and stops at the first test that fails.
 */
#include "rooms/LobbyFilter.h"

#include <charconv>

namespace rooms {

namespace {

// Operator takes the first match: with ">" ahead of ">=", the text ">= 2" would leave "= 2"
// behind, which is no value. Tests keep views of these constants, which outlive the filter text.
constexpr std::string_view FilterOperators[] = {">=", "<=", ">", "<", "="}; // the longer ones first

class FilterText {
public:
    explicit FilterText(std::string_view text) : _rest(text) {}

    bool AtEnd() {
        while (!_rest.empty() && _rest.front() == ' ') _rest.remove_prefix(1);
        return _rest.empty();
    }
    std::string_view Word() {
        AtEnd();
        size_t size = 0;
        while (size < _rest.size() && (std::isalnum(static_cast<unsigned char>(_rest[size])) || _rest[size] == '_'))
            ++size;
        if (size == 0) Fail("a key");
        return Take(size);
    }
    std::string_view Operator() {
        AtEnd();
        for (std::string_view op : FilterOperators) {
            if (!_rest.starts_with(op)) continue;
            Take(op.size());
            return op;
        }
        Fail("a comparison");
    }
    Value Literal() {
        if (AtEnd()) Fail("a value");
        if (_rest.front() == '"') return Quoted();
        int64_t number = 0;
        auto [end, error] = std::from_chars(_rest.data(), _rest.data() + _rest.size(), number);
        // A number that does not fit into int64_t ends here too.
        if (error != std::errc()) Fail("a value");
        Take(static_cast<size_t>(end - _rest.data()));
        // Without this, "2AND" would pass as 2 followed by AND.
        if (!_rest.empty() && _rest.front() != ' ') Fail("a space");
        return number;
    }

private:
    Value Quoted() {
        std::string text;
        for (Take(1);; Take(1)) {
            if (_rest.empty()) Fail("a closing quote");
            if (_rest.front() == '"') {
                Take(1);
                // A second quote straight after the first belongs to the text: "a""b" gives a"b,
                // while "" alone gives an empty text.
                if (_rest.empty() || _rest.front() != '"') return String(text);
            }
            text += _rest.front();
        }
    }
    std::string_view Take(size_t size) {
        std::string_view taken = _rest.substr(0, size);
        _rest.remove_prefix(size);
        return taken;
    }
    [[noreturn]] void Fail(std::string_view expected) {
        throw FormatError(fmt::format("Expected {} in the lobby filter at \"{}\"", expected, _rest.substr(0, 20)));
    }

    std::string_view _rest;
};

} // namespace

LobbyFilter::LobbyFilter(std::string_view text) {
    if (text.size() > MaxLength) throw FormatError("The lobby filter is too long");
    FilterText rest(text);
    if (rest.AtEnd()) return;
    while (true) {
        std::string key(rest.Word());
        std::string_view op = rest.Operator();
        _tests.push_back({std::move(key), op, rest.Literal()});
        if (rest.AtEnd()) return;
        if (rest.Word() != "AND") throw FormatError("Expected AND between the tests of the lobby filter");
    }
}

bool LobbyFilter::Fits(const PropertyTable& listed) const {
    for (const Test& test : _tests) {
        const Value* value = listed.Find(test.key);
        if (!value) return false;
        bool holds = false;
        if (value->Is<int64_t>() && test.value.Is<int64_t>())
            holds = Holds(value->As<int64_t>() <=> test.value.As<int64_t>(), test.op);
        else if (value->Is<String>() && test.value.Is<String>())
            holds = Holds(value->As<String>() <=> test.value.As<String>(), test.op);
        if (!holds) return false;
    }
    return true;
}

bool LobbyFilter::Holds(std::strong_ordering order, std::string_view op) {
    // On a tie the operators that end in '=' hold. Otherwise the first character decides: 3
    // against "<= 2" is greater, so '<' meets '>' and the test fails; a plain "=" matches neither
    // sign.
    if (order == 0) return op.ends_with('=');
    return op.front() == (order < 0 ? '<' : '>');
}

} // namespace rooms
