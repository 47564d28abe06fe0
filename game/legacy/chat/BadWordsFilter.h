// The oldest test for rude words: an exact match with a built-in list of English and Russian ones.
#pragma once

#include "base/String.h"

class BadWordsFilter {
public:
    static bool IsBadWord(const String& word); // whatever its case, blanks, digits and hyphens
};
