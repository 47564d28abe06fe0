// Small settings that stay on this device: whole numbers, fractions and texts by key. They are written at the end of a
// frame with changes, at every `Save` and at exit. A damaged file is set aside, and all settings start anew.
#pragma once

#include "base/String.h"

namespace engine::Preferences {

// A key that is missing, or holds another kind of value, gives the default.
int Int(std::string_view key, int otherwise = 0);
float Float(std::string_view key, float otherwise = 0);
String Text(std::string_view key, const String& otherwise = "");
void SetInt(std::string_view key, int value);
void SetFloat(std::string_view key, float value); // refuses what is no finite number
void SetText(std::string_view key, const String& value);
bool Has(std::string_view key);
void Delete(std::string_view key);
void DeleteAll();

void Save(); // at once, and throws when that fails

} // namespace engine::Preferences
