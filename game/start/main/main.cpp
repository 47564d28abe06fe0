// Starts the game and its servers. `--drive FILE` lets a file of steps play it: see engine/drive/Driver.h. `--config
// JSON` changes single settings of VelkarisConfig: with {"UseLocalState": true} there is no server, with a "DynamicURL"
// another one. `--scene demo` shows the engine by itself.
#include "engine/core/App.h"
#include "engine/drive/Driver.h"
#include "game/services/texts/ILocalization.h"
#include "game/start/Initializer.h"
#include "game/start/OwnServers.h"

#include <iostream>
#include <thread>

static String SettingsFrom(const std::vector<std::string>& options) {
    String settings;
    for (size_t i = 0; i < options.size(); i++) {
        if (options[i] != "--config") throw FormatError("unknown option " + options[i]);
        if (++i == options.size()) throw FormatError("--config needs a value, such as {\"UseLocalState\": true}");
        settings = options[i];
    }
    return settings;
}

// Two games over one player's files would spoil them. One that is just ending gets time for it.
static void ClaimPlayer(FileLock& player) {
    for (int i = 0; !player.Take(engine::App::UserFolder() / "lock"); i++) {
        if (i == 15) throw Error(ContainerHolder::Get().Resolve<ILocalization>()->Get("SystemGameRunsAlready").Std());
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
    }
}

int main(int count, char** arguments) {
    const char* firstScene = "initScene";
    try {
        auto options = engine::AppOptions::From(count, arguments);
        String settings = SettingsFrom(options.others);
        FileLock player;
        OwnServers servers; // they end after the game has sent its last commands
        Keldrath::Initializer::ConfigOverrides = [&](VelkarisConfig& config) {
            ClaimPlayer(player);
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
