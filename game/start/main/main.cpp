// Starts the game and its servers. `--help` lists the options.
#include "engine/core/App.h"
#include "engine/drive/Driver.h"
#include "game/start/Launch.h"

#include <iostream>
#include <mutex>
#include <optional>
#include <set>
#include <unistd.h>

// Players read the terminal for what concerns them. The whole log is the developers'.
static void TellOnlyTrouble() {
    Log::SetConsole(false);
    Log::AddSink([](LogKind kind, const String& text, const String&) {
        // A host that is away is looked for again every few seconds. Static destructors may still tell of trouble.
        static std::mutex mutex;
        static auto& told = *new std::set<std::string>;
        if (kind == LogKind::Info) return;
        std::lock_guard lock(mutex);
        if (told.size() > 100) told.clear(); // strangers can cause ever new ones, and long ones
        if (told.insert(text.Std()).second) std::cerr << text.View() << std::endl;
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
        if (!options.drive.empty()) return engine::Driver::Run(options, firstScene);
        int exitCode = engine::App::Run(options, firstScene);
        if (exitCode != Launch::StartAgain) return exitCode;
        launch.reset();
        execv("/proc/self/exe", arguments);
    } catch (const FormatError& error) {
        std::cerr << "keldrath: " << error.what() << std::endl;
    } catch (const std::exception& error) {
        Log::Error("The game ends: {}", error.what());
    }
    return 3;
}
