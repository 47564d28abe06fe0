/*
 * Keeps typed settings in one map in memory, reads it from a JSON file on first use and writes it
 * back whole. Readers and setters reach the map through LoadedSettings, so nobody has to load it
 * first. A setter just marks a change; the frame's Saving step writes it without waiting for the
 * disk, while Save and the end of the application do wait. The map and its flags have no lock, so
 * calls must stay on one thread.
 */
#include "engine/platform/Preferences.h"

#include "base/Log.h"
#include "engine/core/Frame.h"
#include "engine/platform/Files.h"

#include <cmath>
#include <map>
#include <nlohmann/json.hpp>
#include <variant>

namespace engine::Preferences {

namespace {

constexpr const char* PreferencesFile = "preferences.json";

using Setting = std::variant<int, float, String>;

struct Settings {
    std::map<std::string, Setting, std::less<>> all;
    bool loaded = false;
    bool changed = false; // since it was last written
    bool waits = false;   // written, but the disk was not waited for
};
Settings settings;

Setting SettingFrom(const nlohmann::json& value) {
    if (value.is_number_integer()) return value.get<int>();
    if (value.is_number_float()) return value.get<float>();
    if (value.is_string()) return String(value.get_ref<const std::string&>());
    throw FormatError("a setting is neither number nor text");
}

void LoadSettings() {
    // Marked as loaded before reading, so a missing or damaged file is not tried again at the next
    // access.
    settings = {.loaded = true};
    try {
        String text = Files::ReadText(PreferencesFile);
        if (text.IsNull()) return;
        auto file = nlohmann::json::parse(text.View());
        if (!file.is_object()) throw FormatError("it holds no object");
        for (auto& [key, value] : file.items()) settings.all.emplace(key, SettingFrom(value));
    } catch (const std::exception& error) {
        // Entries before the bad one are already in the map. If the third of three is `true`, the
        // first two go as well.
        settings.all.clear();
        Files::KeepAside(PreferencesFile, error.what());
    }
}

Settings& LoadedSettings() {
    if (!settings.loaded) LoadSettings();
    return settings;
}

template <class T> T Find(std::string_view key, const T& otherwise) {
    auto& all = LoadedSettings().all;
    auto found = all.find(key);
    // The kind must match exactly, without conversion: after SetInt("volume", 1), Float("volume",
    // 0.5f) gives 0.5, though Has says true.
    const T* value = found == all.end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : otherwise;
}

void Put(std::string_view key, Setting value) {
    auto& all = LoadedSettings().all;
    auto found = all.find(key);
    if (found == all.end())
        all.emplace(key, std::move(value));
    else if (found->second == value)
        return;
    else
        found->second = std::move(value);
    settings.changed = true;
}

void WriteSettings(bool wait) {
    nlohmann::json file = nlohmann::json::object();
    for (auto& [key, value] : settings.all)
        std::visit(
            [&](const auto& plain) {
                if constexpr (std::is_same_v<std::decay_t<decltype(plain)>, String>)
                    file[key] = plain.Std();
                else
                    file[key] = plain;
            },
            value);
    // Text that is not valid UTF-8 gets replacement characters instead of making dump throw. If
    // Write throws, the flags below keep their old values, so a failed Save can be repeated.
    Files::Write(PreferencesFile, file.dump(1, ' ', false, nlohmann::json::error_handler_t::replace), wait);
    settings.changed = false;
    settings.waits = !wait;
}

} // namespace

int Int(std::string_view key, int otherwise) { return Find(key, otherwise); }
float Float(std::string_view key, float otherwise) { return Find(key, otherwise); }
String Text(std::string_view key, const String& otherwise) { return Find(key, otherwise); }
void SetInt(std::string_view key, int value) { Put(key, value); }
void SetText(std::string_view key, const String& value) { Put(key, value.IsNull() ? String("") : value); }

void SetFloat(std::string_view key, float value) {
    // JSON has no NaN or infinity. They would be written as null, which SettingFrom rejects at the
    // next start, and all settings would be lost with it.
    if (std::isfinite(value))
        Put(key, value);
    else
        Log::Error("The preference \"{}\" was not changed: {} is no finite number", key, value);
}

bool Has(std::string_view key) { return LoadedSettings().all.contains(key); }

void Delete(std::string_view key) {
    auto& all = LoadedSettings().all;
    auto found = all.find(key);
    if (found == all.end()) return;
    all.erase(found);
    settings.changed = true;
}

void DeleteAll() {
    // The right side is evaluated first, so a load that resets the flags happens before `changed`
    // is read.
    settings.changed |= !LoadedSettings().all.empty();
    settings.all.clear();
}

void Save() {
    if (settings.changed || settings.waits) WriteSettings(true);
}

// For the frame loop and the end. A full disk is reported once, not in every frame.
static void SaveOrReport(bool wait) {
    if (!settings.changed && !(wait && settings.waits)) return;
    // Cleared before the attempt, so a failure is not repeated in each frame. `waits` then makes
    // the next Save or the exit try again, as does any new change.
    settings.changed = false;
    try {
        WriteSettings(wait);
    } catch (const std::exception& error) {
        Log::Error("The preferences could not be written: {}", error.what());
        settings.waits = true;
    }
}

static const Frame::Hook saveChanges(Step::Saving, [] { SaveOrReport(false); });
static const AppPart preferencesPart(
    "Preferences", [] { settings = {}; },
    [] {
        SaveOrReport(true);
        settings = {};
    },
    -20);

} // namespace engine::Preferences
