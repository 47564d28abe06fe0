// The short way to the small flags, counters and choices that travel with the player's profile. Usable once the profile
// is loaded. What belongs to the device is in engine::Preferences instead.
#pragma once

#include "base/String.h"

namespace PlayerPrefsExtended {

bool HasKey(const String& key);
int32_t GetInt(const String& key);             // 0 when there is none
String GetString(const String& key);           // ""
bool GetBool(const String& key);               // whether the number is exactly 1
bool SetInt(const String& key, int32_t value); // these give true
bool SetString(const String& key, const String& value);
bool SetBool(const String& key, bool value);
bool DeleteKey(const String& key);
bool ClearAll();

} // namespace PlayerPrefsExtended

namespace SaveKeys {
inline constexpr const char* GetInGameTimeElapsedKey = "InGameTimeElapsed";
}
