// Plays the game as a person would, step by step: `keldrath --drive FILE` and tests give it their steps. Every call
// lets frames pass until it is done, and throws an Error with the reason when it cannot be.
//
//     wait TARGET [SECONDS]        wait gone TARGET [SECONDS]          10 s unless given
//     tap TARGET                   hold TARGET SECONDS
//     drag TARGET to TARGET [SECONDS]      drag TARGET by X,Y [SECONDS]      0.3 s unless given
//     finger on TARGET     finger by X,Y     finger off                a second one, held across steps
//     key NAME [SECONDS]           type "TEXT"
//     down KEY     up KEY          a key that stays held across steps
//     mouse by X,Y                 motion of the mouse, in its own counts
//     wander SECONDS               presses whatever a finger could reach: see Wanderer.h
//     advance SECONDS              lets game time pass
//     print TARGET                 the visible texts under it
//     shot FILE.png                saves the picture below --out
//     expect error "TEXT"          a logged error fails the run, unless it holds a text that was declared so
//     if TARGET STEP               only when it is visible now
//     repeat … until TARGET        the lines between, again and again until it is visible; 20 rounds at most
//     restart                      ends the game where it stands, and starts it again for the same player
//     quit
//
// The game adds steps of its own with `DriveStep`, such as `skip HOURS`.
#pragma once

#include "base/LoggedErrors.h"
#include "engine/drive/DriveTarget.h"
#include "engine/input/Keys.h"

#include <filesystem>

namespace engine {

struct AppOptions;

class Driver {
public:
    explicit Driver(std::function<void()> nextFrame) : _nextFrame(std::move(nextFrame)) {}

    static inline std::function<void()> OnRestart; // between the end and the next start: `main` renews what it holds

    // `keldrath --drive FILE`: starts the application, plays the file and stops. Gives the exit code: 0, or 2 after a
    // step that failed or logged an error, which is reported as FILE:LINE: STEP: REASON.
    static int Run(const AppOptions& options, const String& firstScene);

    Ref<Object> Wait(const DriveTarget& target, float seconds = Patience);
    void WaitGone(const DriveTarget& target, float seconds = Patience);
    void Tap(const DriveTarget& target) { Hold(target, 0); }
    void Hold(const DriveTarget& target, float seconds);
    void Drag(const DriveTarget& target, const DriveTarget& to, float seconds = DragSeconds);
    void DragBy(const DriveTarget& target, Vec2 units, float seconds = DragSeconds);
    void Press(Vec2 pixel, float seconds = 0);
    void Drag(Vec2 fromPixel, Vec2 toPixel, float seconds);
    void Key(engine::Key key, float seconds = 0);
    void Type(const String& text);
    void Advance(float seconds);
    void NextFrame() { _nextFrame(); }
    bool CanRestart() const { return !!_restart; } // tests hold the application themselves
    void Restart();
    String Print(const DriveTarget& target); // one text a line
    void Shot(const std::string& file);
    void ExpectError(const String& part) { _errors.Allow(part.View()); }

    static engine::Key KeyNamed(std::string_view name); // FormatError for an unknown one
    static constexpr float Patience = 10, DragSeconds = 0.3f;

private:
    Vec2 PressPoint(const DriveTarget& target);   // waits until a press would reach it
    static void Save(const std::string& picture); // the last one, below --out
    void FailOnLoggedError();

    std::function<void()> _nextFrame, _restart;
    LoggedErrors _errors;
};

// Adds a kind of step. The reader takes the words behind its name, and gives what plays it:
//
//     static const DriveStep skip("skip", [](DriveWords& words) { return [hours = words.Seconds()](Driver&) {…}; });
class DriveStep {
public:
    using Reader = std::function<std::function<void(Driver&)>(DriveWords&)>;
    DriveStep(const char* name, Reader reader);
};

// The steps of a file, read as a whole before the first one runs.
class DriveFile {
public:
    struct Step {
        int line;
        std::string text;
        std::function<void(Driver&)> play; // none: quit
    };
    explicit DriveFile(const std::filesystem::path& path); // FormatError with file and line
    DriveFile(std::istream& lines, const std::string& name) { Read(lines, name); }
    const std::vector<Step>& Steps() const { return _steps; }

private:
    void Read(std::istream& lines, const std::string& name);
    void CloseLoop(size_t first, int line, const std::string& text); // makes one step of those from `first` on
    static std::function<void(Driver&)> ReadStep(std::string_view line);
    std::vector<Step> _steps;
};

} // namespace engine
