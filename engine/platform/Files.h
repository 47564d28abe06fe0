// What this player's game keeps on the device, all below `App::UserFolder()`. Names may hold folders
// ("logs/today.txt"), which are made as needed. A name that leads out of the folder, and a disk that refuses, are
// errors. Any thread.
#pragma once

#include "base/Bytes.h"
#include "base/String.h"

namespace engine::Files {

Bytes Read(std::string_view name);      // null when there is no such file
String ReadText(std::string_view name); // the same
// Replaces the file whole, or not at all. Waits until the disk has it, unless told not to: then a power cut may bring
// the old file back.
void Write(std::string_view name, std::span<const uint8_t> bytes, bool wait = true);
void Write(std::string_view name, std::string_view text, bool wait = true);
void Append(std::string_view name, std::span<const uint8_t> bytes);
void Append(std::string_view name, std::string_view text);
void Copy(std::string_view from, std::string_view to);
bool Delete(std::string_view name); // whether there was one
bool Exists(std::string_view name);
// A damaged file makes room for a new one. Gives its new name, which tells when that was; the log hears of it.
String KeepAside(std::string_view name, std::string_view reason);
String Path(std::string_view name); // for whoever opens the file itself, such as the database

} // namespace engine::Files
