// The system's clipboard; without a window one of the program's own.
#pragma once

#include "base/String.h"

namespace engine {

class Clipboard {
public:
    static String Text();
    static void SetText(const String& text);
};

} // namespace engine
