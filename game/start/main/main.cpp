// Starts the game and its servers. `--drive FILE` lets a file of steps play it: see engine/drive/Driver.h. `--config
// JSON` changes single settings of VelkarisConfig: with {"UseLocalState": true} there is no server, with a "DynamicURL"
// another one. `--scene demo` shows the engine by itself.
#include "engine/core/App.h"
#include "engine/drive/Driver.h"
#include "game/start/Initializer.h"
#include "game/start/OwnServers.h"

#include <iostream>

static String SettingsFrom(const std::vector<std::string>& options) {
    String settings;
    for (size_t i = 0; i < options.size(); i++) {
        if (options[i] != "--config") throw FormatError("unknown option " + options[i]);
        if (++i == options.size()) throw FormatError("--config needs a value, such as {\"UseLocalState\": true}");
        settings = options[i];
    }
    return settings;
}

int main(int count, char** arguments) {
    const char* firstScene = "initScene";
    try {
        auto options = engine::AppOptions::From(count, arguments);
        String settings = SettingsFrom(options.others);
        OwnServers servers; // they end after the game has sent its last commands
        Keldrath::Initializer::ConfigOverrides = [&](VelkarisConfig& config) {
            String shippedAddress = config.DynamicURL;
            if (!settings.IsNull()) config.MergeWith(settings);
            if (config.DynamicURL == shippedAddress) servers.StartFor(config);
        };
        Keldrath::Initializer::Listen();
        return options.drive.empty() ? engine::App::Run(options, firstScene) : engine::Driver::Run(options, firstScene);
    } catch (const FormatError& error) {
        std::cerr << "keldrath: " << error.what() << std::endl;
    } catch (const std::exception& error) {
        Log::Error("The game ends: {}", error.what());
    }
    return 3;
}
