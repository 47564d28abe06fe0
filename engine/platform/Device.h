// The machine, the system and this build. Everything is known once the application has started; tests write the
// switches, and whatever else they need.
#pragma once

#include "base/EngineSystemLanguage.h"
#include "base/String.h"

namespace engine {

struct Device {
    static inline String Id = "";        // random, made at the first start and kept in the preferences
    static void SetId(const String& id); // for who knows it better than they
    static inline String Model = "";     // "ThinkPad T480"
    static inline String System = "";    // "Linux 6.1.0 (Debian GNU/Linux 12)"
    static inline String Product = "";   // "Keldrath"
    static inline String Version = "", Build = "";
    static inline EngineSystemLanguage Language = EngineSystemLanguage::English;

    static inline bool IsMobile = false, IsEditor = false; // switches for tests
    static inline bool IsDebug = false;                    // started with --dev
    static constexpr int PlatformCode = 100;               // a code that no rule names

    static inline bool TouchPressure = false, Instancing = true;
    static inline bool SoftwareRenderer = false; // set by the one who opens the graphics device
    static inline float Dpi = 96;                // set by the one who opens the window

    // 0 none, 1 carrier, 2 local network; here 0 or 2. Servers may run on this machine, so the loopback network counts.
    static int Reachability();
    static inline int ForcedReachability = -1; // for tests
};

// The language of a locale such as "pt_BR.UTF-8" or "zh-TW"; `Unknown` for one that has no name here.
EngineSystemLanguage LanguageOfLocale(std::string_view locale);

} // namespace engine
