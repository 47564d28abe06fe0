/*
 * Starts, paces and ends the application, and holds its options, folders and configuration for the
 * rest of the engine. Parts register themselves before main, sorted by their order number; Start
 * runs them from the front and Stop ends them from the back. Run wraps both around a loop of
 * NextFrame calls, which lasts until Quit sets a flag. Start and Stop share the count of started
 * parts, so a start that fails halfway undoes just what succeeded.
 */
#include "engine/core/App.h"

#include "base/Log.h"
#include "engine/core/Behaviour.h"
#include "engine/core/Frame.h"
#include "engine/core/Layers.h"
#include "engine/core/Life.h"
#include "engine/core/MainThread.h"
#include "engine/core/RoutineRunner.h"
#include "engine/core/Scenes.h"
#include "engine/core/Tags.h"
#include "engine/core/TemporaryFolder.h"
#include "engine/core/Time.h"

#include <atomic>
#include <chrono>
#include <fstream>
#include <list>
#include <nlohmann/json.hpp>
#include <spawn.h>
#include <sys/wait.h>
#include <thread>

extern char** environ;

namespace engine {

Event<String> App::OnBeforeFirstScene;

namespace application {

// Either function may be null, for a part with nothing to do at that end.
struct Part {
    const char* name;
    void (*start)();
    void (*stop)();
    int order;
};
static std::vector<Part>& Parts() {
    // Built at the first call, so that a part registering from another file's static initialiser
    // finds the list ready, whichever file comes first.
    static std::vector<Part> parts; // they register before main
    return parts;
}
// How many parts from the front of the list are running. It is an index into the list as well, so
// parts must not be registered while the application runs.
static size_t startedParts = 0;
static bool started = false, quitting = false;
static int exitCode = 0;
static std::chrono::steady_clock::time_point lastFrame;
static AppOptions options;
static std::filesystem::path userFolder;
// Null means the usual folder. Atomic because threads other than the main one may ask for the
// folder while it is replaced.
static std::atomic<const std::filesystem::path*> otherAssets;
// Not emptied by Stop: the folder stays until another such start replaces it or the process ends.
static std::optional<TemporaryFolder> throwAwayFolder;
static nlohmann::json config;

// Looks for "assets" beside the program and in each folder above it, then likewise from the
// working directory, so a program in /a/build/bin finds /a/assets. If neither search succeeds, the
// result is the folder beside the program, whether it exists or not.
static std::filesystem::path FindAssets() {
    std::error_code error;
    std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe", error).parent_path();
    for (const std::filesystem::path& start : {program, std::filesystem::current_path(error)})
        for (std::filesystem::path folder = start; !folder.empty(); folder = folder.parent_path()) {
            if (std::filesystem::is_directory(folder / "assets", error)) return folder / "assets";
            // The root is its own parent and never becomes empty, so the loop would not end
            // without this.
            if (folder == folder.parent_path()) break;
        }
    return program / "assets";
}

static std::filesystem::path FindUserFolder() {
    // An empty variable counts as unset, otherwise the path would become relative to the working
    // directory.
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data) return std::filesystem::path(data) / "keldrath";
    const char* home = std::getenv("HOME");
    return std::filesystem::path(home ? home : ".") / ".local/share/keldrath";
}

static void ReadConfig() {
    // An object even without a file, so that readers can look up keys and find none rather than
    // meet a null value.
    config = nlohmann::json::object();
    std::filesystem::path path = App::AssetFolder() / "config/engine.json";
    std::ifstream file(path);
    if (!file) return Log::Warning("No {}", path.string());
    try {
        // The last two arguments make errors throw and let the file contain comments.
        config = nlohmann::json::parse(file, nullptr, true, true);
    } catch (const nlohmann::json::exception& error) { // its text has the line
        throw FormatError(fmt::format("config/engine.json: {}", error.what()));
    }
}

} // namespace application

AppPart::AppPart(const char* name, void (*start)(), void (*stop)(), int order) {
    auto& parts = application::Parts();
    // Goes in front of the first part with a higher order, so 5 lands between 0 and 10, and equal
    // numbers keep the order of registration. Parts from different files that depend on one
    // another need different numbers, since the order of registration across files is not fixed.
    auto at =
        std::find_if(parts.begin(), parts.end(), [order](const application::Part& part) { return part.order > order; });
    parts.insert(at, {name, start, stop, order});
}

// ---- options

template <class T> static T ReadOption(std::string_view option, std::string_view text) {
    // Puts the option's name in front of the error, as the text form knows only the value.
    try {
        return TextForm<T>::Read(text);
    } catch (const FormatError& error) {
        throw FormatError(fmt::format("{}: {}", option, error.what()));
    }
}

AppOptions AppOptions::From(int count, char** arguments) {
    AppOptions options;
    // Starts at 1, since the first argument is the program itself.
    for (int i = 1; i < count; i++) {
        std::string_view argument = arguments[i];
        // Moves the loop's index on, so that the value is not read as an option next. Whatever
        // follows is taken, even if it begins with dashes.
        auto value = [&]() -> std::string {
            if (i + 1 >= count) throw FormatError(fmt::format("{} needs a value", argument));
            return arguments[++i];
        };
        if (argument == "--offscreen")
            options.mode = AppMode::Offscreen;
        else if (argument == "--headless")
            options.mode = AppMode::Headless;
        else if (argument == "--dev")
            options.developer = true;
        else if (argument == "--stepped")
            options.stepped = true;
        else if (argument == "--seed")
            options.seed = ReadOption<int>(argument, value());
        else if (argument == "--help" || argument == "-h")
            options.help = true;
        else if (argument == "--user-dir") {
            options.userFolder = value();
            if (options.userFolder.empty()) throw FormatError("--user-dir needs a folder");
        } else if (argument == "--drive")
            options.drive = value();
        else if (argument == "--out")
            options.out = value();
        else if (argument == "--sound")
            options.sound = value();
        else if (argument == "--scene")
            options.scene = value();
        else if (argument == "--speed") {
            options.speed = ReadOption<float>(argument, value());
            if (options.speed < 0) throw FormatError("--speed needs 0 or more");
        } else if (argument == "--size") {
            std::string size = value();
            // For "1280x720" the cross is at 4: the width is read from the first four characters,
            // the height from position 5 on. Without a cross both positions stop at the end of the
            // text, because substr throws when it starts beyond it.
            size_t cross = std::min(size.find('x'), size.size());
            options.width = ReadOption<int>(argument, std::string_view(size).substr(0, cross));
            options.height = ReadOption<int>(argument, std::string_view(size).substr(std::min(cross + 1, size.size())));
            if (options.width < 16 || options.height < 16 || options.width > 16384 || options.height > 16384)
                throw FormatError("--size is written 1280x720");
            options.isSized = true;
        } else
            options.others.emplace_back(argument);
    }
    return options;
}

const char* AppOptions::Help() {
    return R"(  --size 1920x1080   the window's size
  --user-dir FOLDER  keeps this player's files there
  --dev              F1 opens the developers' windows; the terminal shows the whole log
  --scene NAME       starts with that scene
  --drive FILE       lets a file of steps play the game: see engine/drive/Driver.h
  --out FOLDER       where its pictures go
  --sound FILE.wav   writes there what one would hear
  --offscreen        draws without a window
  --headless         draws nothing
  --speed N          runs N times as fast; 0: frames without pause
  --stepped          game and servers run on the frames' clock, as fast as they can and the same way each time;
                     without --user-dir for a new player whose files are thrown away
  --seed N           of all chance in stepped time
)";
}

// ---- start and stop

void App::Start(const AppOptions& options) {
    // A second start is possible only after Stop.
    if (application::started) throw Error("the application has started already");
    application::options = options;
    application::userFolder = options.userFolder.empty() ? DefaultUserFolder() : options.userFolder;
    // Overrides --speed, so that NextFrame advances by a fixed step and does not sleep.
    if (options.stepped) application::options.speed = 0;
    if (options.stepped && options.userFolder.empty()) // its dates would spoil a real player's files
        application::userFolder = application::throwAwayFolder.emplace().Path();
    std::error_code unwritable; // whoever needs it finds out, and can tell the player
    std::filesystem::create_directories(application::userFolder, unwritable);
    MainThread::Claim();
    Time::Reset();
    application::quitting = false;
    application::exitCode = 0;
    application::lastFrame = std::chrono::steady_clock::now();
    application::ReadConfig();
    Layers::Read();
    // Set before the parts start, because Stop returns at once without it and the handler below
    // could clean up nothing.
    application::started = true;
    try {
        Scenes::Open();
        for (const application::Part& part : application::Parts()) {
            if (part.start) part.start();
            // Counted only after its start has returned: a part that throws is not stopped, those
            // before it are.
            application::startedParts++;
        }
    } catch (...) {
        Stop();
        throw;
    }
}

void App::Stop() {
    if (!application::started) return;
    // Told while scenes and parts are still there, so that whoever listens can still use them.
    Tell::Quit();
    Scenes::Close();
    RoutineRunner::Clear();
    // Last started, first stopped, so a part can rely on those before it until its own end. The
    // count falls before the call, which leaves it at 0 for the next start.
    while (application::startedParts > 0)
        if (auto stop = application::Parts()[--application::startedParts].stop) stop();
    Life::Bury();
    MainThread::Drop();
    Tags::Reset();
    // These events outlive a run; subscribers left in them would be called again after the next
    // start.
    OnBeforeFirstScene.Clear();
    Frame::OnIncoming.Clear();
    Scenes::OnActiveChanged.Clear();
    Scenes::OnLoaded.Clear();
    KeepAwake = IsMinimised = false;
    application::started = false;
}

int App::Run(const AppOptions& options, const String& firstScene) {
    Start(options);
    Ref<SceneLoad> first;
    // A scene from the command line takes precedence over the caller's.
    String name = options.scene.empty() ? firstScene : String(options.scene);
    if (!options.scene.empty() && !Scenes::Exists(name)) {
        // The check comes after Start, so everything must be taken down before the error leaves.
        Stop();
        throw FormatError("there is no scene \"" + options.scene + "\"");
    }
    if (!name.IsNullOrEmpty()) first = Scenes::LoadNow(name);
    while (!application::quitting) NextFrame();
    Stop();
    return application::exitCode;
}

void App::NextFrame() {
    using Clock = std::chrono::steady_clock;
    // Settings change no stepped run.
    int rate = Options().stepped || IsMinimised ? 30 : Time::TargetRate > 0 ? Time::TargetRate : 60;
    // The step of one frame in seconds: 1/60 by default, 1/30 when stepped or minimised.
    double speed = static_cast<double>(Options().speed), fixed = 1.0 / rate;
    auto now = Clock::now();
    double passed = std::chrono::duration<double>(now - application::lastFrame).count();
    application::lastFrame = now;
    // At speed 2 a real 16 ms counts as 32 ms of game time. At speed 0 the clock is ignored and
    // each frame counts as one fixed step, however long it took.
    Frame::Run(speed > 0 ? passed * speed : fixed);
    // The display paces a window by itself when asked for its own rate.
    if (speed > 0 && (IsMinimised || Time::TargetRate > 0 || Mode() != AppMode::Windowed))
        std::this_thread::sleep_until(
            now + std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(fixed)));
}

void App::Quit(int exitCode) {
    if (IgnoresQuit) return;
    // The first call decides the exit code; later ones cannot change it. The frame in progress is
    // finished before Run sees the flag.
    if (!application::quitting) application::exitCode = exitCode;
    application::quitting = true;
}
bool App::IsQuitting() { return application::quitting; }
bool App::IsStarted() { return application::started; }
const AppOptions& App::Options() { return application::options; }
const nlohmann::json& App::Config() { return application::config; }
const std::filesystem::path& App::UserFolder() { return application::userFolder; }
std::filesystem::path App::DefaultUserFolder() { return application::FindUserFolder(); }

const std::filesystem::path& App::AssetFolder() {
    // Searched for once, at the first call; a later change of the working directory has no effect.
    static const std::filesystem::path usual = application::FindAssets();
    const std::filesystem::path* other = application::otherAssets;
    return other ? *other : usual;
}
void App::SetAssetFolder(const std::filesystem::path& folder) {
    static std::list<std::filesystem::path> all; // the threads that read sounds may still look at the one before
    // A list never moves its elements, so the pointer stays valid as more are added. An empty
    // folder brings back the usual one.
    application::otherAssets = folder.empty() ? nullptr : &all.emplace_back(folder);
}

void App::Open(const String& address) {
    std::string_view text = address.View();
    // Compared as written, in small letters; everything else, such as a file path, is refused and
    // at most 100 characters of it are logged.
    if (!text.starts_with("https://") && !text.starts_with("http://") && !text.starts_with("mailto:"))
        return Log::Warning("Only web and mail addresses can be opened, not \"{}\"", text.substr(0, 100));
    Log::Info("Opens {}", text);
    // Runs without a window log the address but start no other program.
    if (Mode() != AppMode::Windowed) return;
    char program[] = "xdg-open";
    // The address is passed as one argument of its own, with no shell to interpret its characters.
    // The null ends the list.
    char* arguments[] = {program, const_cast<char*>(address.CStr()), nullptr};
    pid_t process;
    if (int error = posix_spawnp(&process, program, nullptr, nullptr, arguments, environ))
        return Log::Warning("xdg-open does not start: {}", std::strerror(error));
    std::thread([process] { waitpid(process, nullptr, 0); }).detach(); // so that it leaves no zombie
}

} // namespace engine
