#include "Recipe.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <cstdlib>
#include <fstream>
#include <sstream>

namespace art {
namespace {

// A sum with the usual precedence; comparisons give 1 or 0.
class Sum {
public:
    explicit Sum(const std::string& text) : _at(text.c_str()) {}

    double Value() {
        const double value = Compare();
        if (*_at) throw std::invalid_argument("unexpected \"" + std::string(_at) + "\"");
        if (!std::isfinite(value)) throw std::invalid_argument("no finite number");
        return value;
    }

private:
    bool Take(char sign) { return *_at == sign ? ++_at, true : false; }

    double Compare() {
        double value = Add();
        while (true) {
            if (Take('<'))
                value = value < Add();
            else if (Take('>'))
                value = value > Add();
            else
                return value;
        }
    }

    double Add() {
        double value = Multiply();
        while (true) {
            if (Take('+'))
                value += Multiply();
            else if (Take('-'))
                value -= Multiply();
            else
                return value;
        }
    }

    double Multiply() {
        double value = Unary();
        while (true) {
            if (Take('*'))
                value *= Unary();
            else if (Take('/'))
                value /= Unary();
            else
                return value;
        }
    }

    double Unary() {
        if (Take('-')) return -Unary();
        if (Take('(')) {
            if (++_depth > 50) throw std::invalid_argument("too many parentheses");
            const double value = Compare();
            if (!Take(')')) throw std::invalid_argument("missing )");
            return value;
        }
        char* end = nullptr;
        const double value = std::isdigit(static_cast<unsigned char>(*_at)) || *_at == '.' ? std::strtod(_at, &end) : 0;
        if (!end || end == _at) throw std::invalid_argument("no number at \"" + std::string(_at) + "\"");
        _at = end;
        return value;
    }

    const char* _at;
    int _depth = 0;
};

double Evaluate(const std::string& text, const std::string& file, int line) {
    try {
        return Sum(text).Value();
    } catch (const std::invalid_argument& error) {
        throw RecipeError(file, line, "\"" + text + "\": " + error.what());
    }
}

std::string Substitute(const std::string& text, const Names& names, const std::string& file, int line) {
    std::string out;
    for (size_t at = 0; at < text.size();) {
        if (text[at] != '$') {
            out += text[at++];
            continue;
        }
        size_t end = ++at;
        while (end < text.size() && (std::isalnum(static_cast<unsigned char>(text[end])) || text[end] == '_')) ++end;
        const auto value = names.find(text.substr(at, end - at));
        if (value == names.end()) throw RecipeError(file, line, "$" + text.substr(at, end - at) + " has no value");
        const bool sum = value->second.find_first_of("+-*/<>") < value->second.find(','); // lists stay as they are
        out += sum ? "(" + value->second + ")" : value->second;
        at = end;
    }
    return out;
}

bool StartsRow(const std::string& word) {
    return std::isdigit(static_cast<unsigned char>(word[0])) || std::string("-.($").find(word[0]) != std::string::npos;
}

} // namespace

bool Step::Has(const std::string& name) const {
    _read.insert(name);
    return values.contains(name);
}

bool Step::Word(const std::string& word) const {
    _read.insert(word);
    return std::find(words.begin(), words.end(), word) != words.end();
}

std::string Step::Text(const std::string& name, const std::string& fallback) const {
    return Has(name) ? values.at(name) : fallback;
}

double Step::Number(const std::string& name, double fallback) const {
    return Has(name) ? Evaluate(values.at(name), file, line) : fallback;
}

std::vector<double> Step::Numbers(const std::string& name, size_t count, std::vector<double> fallback) const {
    if (!Has(name)) return fallback;
    std::vector<double> numbers;
    std::istringstream in(values.at(name));
    for (std::string part; std::getline(in, part, ',');) numbers.push_back(Evaluate(part, file, line));
    if (numbers.size() != count) Fail(name + " needs " + std::to_string(count) + " numbers");
    return numbers;
}

std::string Step::FirstWord() const {
    if (words.empty()) Fail(verb + " needs a name");
    _read.insert(words[0]);
    return words[0];
}

void Step::CheckAllRead() const {
    for (const std::string& word : words)
        if (!_read.contains(word)) Fail(verb + " knows no \"" + word + "\"");
    for (const auto& [name, value] : values)
        if (!_read.contains(name)) Fail(verb + " knows no \"" + name + "=\"");
}

void Step::Fail(const std::string& reason) const { throw RecipeError(file, line, reason); }

std::vector<Step> ReadRecipe(const std::filesystem::path& path, Names names) {
    std::ifstream in(path);
    if (!in) throw RecipeError(path.string(), 1, "cannot be read");
    std::vector<Step> steps;
    std::set<std::string> taken;
    bool dropped = false;
    int number = 0;
    for (std::string text; std::getline(in, text);) {
        ++number;
        if (const size_t comment = text.find("# "); comment != std::string::npos) text.erase(comment);
        std::istringstream line(Substitute(text, names, path.string(), number));
        std::string word;
        if (!(line >> word) || word == "#") continue;
        if (StartsRow(word)) {
            if (steps.empty() && !dropped)
                throw RecipeError(path.string(), number, "numbers without a step above them");
            std::vector<double> row;
            do row.push_back(Evaluate(word, path.string(), number));
            while (line >> word);
            if (!dropped) steps.back().rows.push_back(std::move(row));
            continue;
        }
        Step step;
        step.file = path.string();
        step.line = number;
        step.verb = word;
        while (line >> word) {
            const size_t equals = word.find('=');
            if (equals == std::string::npos)
                step.words.push_back(word);
            else if (equals == 0 || !step.values.emplace(word.substr(0, equals), word.substr(equals + 1)).second)
                step.Fail("\"" + word + "\" has no name, or one that stands here already");
        }
        if (step.verb == "let") {
            if (step.values.empty() || !step.words.empty()) step.Fail("let needs name=value");
            for (const auto& [name, value] : step.values) {
                names.emplace(name, value); // a caller's value wins
                taken.insert(name);
            }
            continue;
        }
        dropped = step.Number("if", 1) == 0;
        if (!dropped) steps.push_back(std::move(step));
    }
    for (const auto& [name, value] : names)
        if (!taken.contains(name)) throw RecipeError(path.string(), 1, "takes no \"" + name + "=\"");
    return steps;
}

} // namespace art
