// Names for bots, such as players give themselves. The words are the texts below assets/config/Bots/.
#pragma once

#include "base/String.h"

class NameGenerator {
public:
    // Mostly a line of the list of user names, sometimes one like "AromaticOtter512", now and then "Bot" and a number.
    static String GenerateName();
};
