// The version that players see on the loading screen and in the settings, and that analytics gets.
#pragma once

#include "base/String.h"

class BuildVersionHelper {
public:
    static const String& GetBuildVersion();    // "1.10.107.1342", composed once
    static inline String buildNumber = "1342"; // when empty, the build's own number stands in for it

private:
    static inline String _cachedVersion = "";
};
