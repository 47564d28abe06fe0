// Starts the game and its servers. `--help` lists the options.
#include "engine/core/App.h"
#include "engine/drive/Driver.h"
#include "game/start/Launch.h"

#include <iostream>
#include <optional>

// Players read the terminal for what concerns them. The whole log is the developers'.
static void TellOnlyTrouble() {
    Log::SetConsole(false);
    Log::AddSink([](LogKind kind, const String& text, const String&) {
        if (kind != LogKind::Info) std::cerr << text.View() << std::endl;
    });
}

int main(int count, char** arguments) {
    const char* firstScene = "initScene";
    try {
        auto options = engine::AppOptions::From(count, arguments);
        if (options.help) {
            std::cout << "keldrath [OPTION…]\n" << engine::AppOptions::Help() << LaunchOptions::Help();
            return 0;
        }
        if (!options.developer && options.drive.empty()) TellOnlyTrouble();
        auto launchOptions = LaunchOptions::From(options.others);
        options.userFolder = launchOptions.UserFolder(options.userFolder);
        std::optional<Launch> launch(launchOptions);
        engine::Driver::OnRestart = [&] {
            ContainerHolder::Set(New<Container>());
            launch.emplace(launchOptions);
        };
        return options.drive.empty() ? engine::App::Run(options, firstScene) : engine::Driver::Run(options, firstScene);
    } catch (const FormatError& error) {
        std::cerr << "keldrath: " << error.what() << std::endl;
    } catch (const std::exception& error) {
        Log::Error("The game ends: {}", error.what());
    }
    return 3;
}
