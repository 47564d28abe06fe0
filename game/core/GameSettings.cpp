/*
 * Keeps two levels in memory and in a JSON file. The first call of `Settings` builds the one
 * instance from what `Load` returns; from then on a change through `Apply` calls `Save`. A file
 * that cannot be written is only logged, and the new value still holds in memory.
 */
#include "game/core/GameSettings.h"

#include "base/Log.h"
#include "engine/core/Frame.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "engine/render/Screen.h"

#include <nlohmann/json.hpp>

static constexpr const char* SettingsFile = "settings.data";
static std::unique_ptr<GameSettings> theGameSettings;
// Once this reset has run, the next call of `Settings` reads the file again.
static const engine::AppPart gameSettingsPart("game settings", nullptr, [] { theGameSettings.reset(); });

GameSettings& GameSettings::Settings() {
    // The constructors that take levels are private, so `std::make_unique` could not call them.
    if (!theGameSettings) theGameSettings.reset(new GameSettings(Load()));
    return *theGameSettings;
}

// The callbacks go through `Settings()` and do not capture `this`: `Load` returns a temporary,
// from which the lasting instance is made, and a captured pointer would still name the temporary.
GameSettings::GameSettings(int graphicsLevel, int qualityLevel)
    : GraphicsLevel(graphicsLevel, {0, 1, 2}, [] { Settings().Save(); }),
      QualityLevel(qualityLevel, {0, 1, 2, 3}, [] { Settings().Save(); }) {}

GameSettings GameSettings::Load() {
    // These are the defaults: the plainest scenery for a software renderer, else the richest, and
    // the quality level that the engine has now.
    GameSettings settings(engine::Device::SoftwareRenderer ? 0 : 2, engine::Quality::Level);
    try {
        String text = engine::Files::ReadText(SettingsFile);
        if (text.IsNull()) return settings;
        auto json = nlohmann::json::parse(text.View());
        // A missing key or a value of the wrong type throws here and ends in the catch below.
        int graphics = json.at("GraphicsLevel"), quality = json.at("QualityLevel");
        // The constructor takes its values unchecked, so a quality of 4, for example, has to be
        // refused here.
        if (!settings.GraphicsLevel.IsAllowed(graphics) || !settings.QualityLevel.IsAllowed(quality))
            throw FormatError("a level that does not exist");
        return GameSettings(graphics, quality);
    } catch (const std::exception& error) {
        engine::Files::KeepAside(SettingsFile, error.what());
        return settings;
    }
}

void GameSettings::Save() const {
    nlohmann::json json{{"GraphicsLevel", GraphicsLevel.AppliedValue()}, {"QualityLevel", QualityLevel.AppliedValue()}};
    try {
        engine::Files::Write(SettingsFile, json.dump());
    } catch (const Error& error) {
        Log::Error("The settings hold for this run only: {}", error.what());
    }
}
