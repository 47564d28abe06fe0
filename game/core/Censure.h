// Finds offensive words, also when their letters are repeated, mixed with digits or spread over several words. The
// words are in assets/config/Other/censure.txt: "word" exactly, "part*" at a word's beginning, "*part" at its end,
// "*part*" anywhere.
#pragma once

#include "base/String.h"

#include <unordered_set>

namespace Keldrath {

class Censure {
public:
    static Censure& Instance(); // reads the list on first use
    explicit Censure(const String& list);

    bool IsMatches(const String& text) const;

private:
    bool Matches(const std::vector<std::string>& words) const;
    bool Matches(const std::string& word) const;

    std::unordered_set<std::string> _words;
    std::vector<std::string> _prefixs, _suffixs, _roots;
};

} // namespace Keldrath
