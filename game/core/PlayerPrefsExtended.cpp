/*
 * Passes each call on to SavedData, which is made by the first one and throws while the player's
 * state isn't registered. Setters change tables in memory, and SavedData writes them later.
 */
#include "game/core/PlayerPrefsExtended.h"

#include "game/core/SavedData.h"

namespace PlayerPrefsExtended {

bool HasKey(const String& key) { return SavedData::Instance()->HasKey(key); }
int32_t GetInt(const String& key) { return SavedData::Instance()->GetInt(key); }
String GetString(const String& key) { return SavedData::Instance()->GetString(key); }
// A missing key reads as 0 and so as false, and so does a number such as 2.
bool GetBool(const String& key) { return GetInt(key) == 1; }

bool SetInt(const String& key, int32_t value) {
    SavedData::Instance()->SetInt(key, value);
    return true;
}
bool SetString(const String& key, const String& value) {
    SavedData::Instance()->SetString(key, value);
    return true;
}
bool SetBool(const String& key, bool value) { return SetInt(key, value ? 1 : 0); }
bool DeleteKey(const String& key) {
    SavedData::Instance()->DeleteKey(key);
    return true;
}
bool ClearAll() {
    SavedData::Instance()->DeleteAll();
    return true;
}

} // namespace PlayerPrefsExtended
