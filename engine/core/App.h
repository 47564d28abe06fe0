// The application: how it was started, where its files lie, and its end. `main` calls `App::Run`; tests use `Headless`.
#pragma once

#include "base/Event.h"
#include "base/String.h"

#include <filesystem>
#include <nlohmann/json_fwd.hpp>

namespace engine {

enum class AppMode {
    Windowed,
    Offscreen, // real drawing into a target, no display needed
    Headless,  // no drawing; layout, culling, text sizes and the like work as ever
};

struct AppOptions {
    AppMode mode = AppMode::Windowed;
    bool isSized = false; // --size was given: the window does not open as full as it was left
    int width = 1280, height = 720;
    bool developer = false;           // --dev
    std::filesystem::path userFolder; // --user-dir; else $XDG_DATA_HOME/keldrath
    std::string drive;                // --drive FILE
    std::string out = ".";            // --out FOLDER, for pictures of the driver
    std::string sound;                // --sound FILE.wav, in place of the sound device
    float speed = 1;                  // --speed; 0 runs frames without pause
    std::string scene;                // --scene NAME, in place of the first one
    bool stepped = false;             // --stepped: see base/Clock.h
    int32_t seed = 1;                 // --seed N, of all chance in stepped time and of the step `wander`
    bool help = false;                // --help
    std::vector<std::string> others;  // arguments that the engine does not know
    // Throws FormatError, with a text for the player, when an argument is wrong.
    static AppOptions From(int count, char** arguments);
    static const char* Help();
};

class App {
public:
    static Event<String> OnBeforeFirstScene; // its name; its objects do not exist yet
    static inline bool IsMinimised = false;  // nobody sees the window: it runs at 30 frames, and none is drawn
    static inline bool KeepAwake = false;
    static inline bool IgnoresQuit = false; // while the driver wanders

    // The whole program: starts, loads the first scene, runs frames until `Quit`, stops. Gives the exit code.
    static int Run(const AppOptions& options, const String& firstScene);
    // The parts of it, for those who bring their own loop.
    static void Start(const AppOptions& options);
    static void NextFrame(); // runs one as long as the clock says, and sleeps until the next is due
    static void Stop();      // OnQuit, then destroys all objects, kept ones last

    static void Quit(int exitCode = 0); // at the end of this frame
    static bool IsQuitting();
    static void Open(const String& address); // http, https and mailto only
    static bool IsStarted();

    static AppMode Mode() { return Options().mode; }
    static bool Draws() { return Mode() != AppMode::Headless; }
    static const AppOptions& Options();
    static const std::filesystem::path& AssetFolder();               // `assets` beside the executable
    static void SetAssetFolder(const std::filesystem::path& folder); // for tests; an empty one gives back the usual
    static const std::filesystem::path& UserFolder();                // made when missing
    static std::filesystem::path DefaultUserFolder();                // the same without --user-dir
    static const nlohmann::json& Config(); // assets/config/engine.json: layers, fonts and the like
};

} // namespace engine
