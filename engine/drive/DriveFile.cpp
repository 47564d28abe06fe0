/*
 * Turns a text script into steps, each with its line number, its text and a function that acts on
 * a Driver. Read goes through the lines and ReadStep parses each into such a function, so wrong
 * wording is reported while reading and not while playing. CloseLoop folds the steps between
 * `repeat` and `until` into a single one. A `quit` has an empty function, which loops and
 * conditions refuse because they could not call it.
 */
#include "engine/drive/Driver.h"

#include "engine/core/App.h"
#include "engine/drive/Wanderer.h"
#include "engine/input/InputFeed.h"

#include <fstream>
#include <iostream>

namespace engine {

static std::map<std::string, DriveStep::Reader>& AddedSteps() {
    static std::map<std::string, DriveStep::Reader> steps; // they register before main
    return steps;
}

// Registering a name twice keeps the later reader. ReadStep tests names such as `wait` and `tap`
// before it looks here, so an added step cannot replace those.
DriveStep::DriveStep(const char* name, Reader reader) { AddedSteps()[name] = std::move(reader); }

DriveFile::DriveFile(const std::filesystem::path& path) {
    std::ifstream file(path);
    if (!file) throw FormatError(fmt::format("{}: it cannot be read", path.string()));
    Read(file, path.string());
}

void DriveFile::Read(std::istream& lines, const std::string& name) {
    int number = 0;
    std::optional<size_t> loop; // its first step
    for (std::string line; std::getline(lines, line);) {
        // Counted before blank lines and remarks are skipped, so messages give the line's place in
        // the file.
        number++;
        std::string text = DriveWords(line).Rest();
        if (text.empty() || text.starts_with('#')) continue;
        try {
            // Loops do not nest: a `repeat` within a loop, or an `until` outside one, goes to
            // ReadStep like an ordinary step name. The exchange clears `loop`, so another loop may
            // follow.
            if (text == "repeat" && !loop)
                loop = _steps.size();
            else if (text.starts_with("until ") && loop)
                CloseLoop(*std::exchange(loop, {}), number, text);
            else
                _steps.push_back({number, text, ReadStep(text)});
        } catch (const Error& error) {
            throw FormatError(fmt::format("{}:{}: {}: {}", name, number, text, error.what()));
        }
    }
    if (loop) throw FormatError(fmt::format("{}: \"until\" is missing", name));
}

// To its caller the whole loop is one step, so the round and the inner line are added to the error
// here.
static void PlayInLoop(const DriveFile::Step& step, Driver& driver, int round) {
    try {
        step.play(driver);
    } catch (const Error& error) {
        throw Error(fmt::format("round {}, line {}: {}: {}", round, step.line, step.text, error.what()));
    }
}

// Replaces the steps from `first` on with one that plays them: if five steps are read and `first`
// is 2, steps 2 to 4 become the body and three entries remain.
void DriveFile::CloseLoop(size_t first, int line, const std::string& text) {
    static constexpr int MostRounds = 20;
    std::vector<Step> body(_steps.begin() + static_cast<ptrdiff_t>(first), _steps.end());
    if (!std::ranges::all_of(body, [](const Step& step) { return !!step.play; }))
        throw FormatError("a loop cannot quit");
    // The goal is parsed now, so a bad target fails while reading. The function owns a copy of the
    // body because those steps are cut from the list below.
    auto play = [body, goal = DriveTarget::Read(String(text.substr(text.find(' '))))](Driver& driver) {
        // The goal is looked at after each round, so the body plays at least once, even if the
        // goal is visible from the start, and at most 20 times.
        for (int round = 1; round <= MostRounds; round++) {
            for (const Step& step : body) PlayInLoop(step, driver, round);
            if (goal.IsVisible()) return;
        }
        throw Error(fmt::format("it is not there after {} rounds", MostRounds));
    };
    _steps.resize(first);
    _steps.push_back({line, text, play});
}

// Takes words from the front in the order of the grammar, and anything left at the end is an
// error. The functions capture their values by copy, since `words` and the locals are gone when a
// step is played.
std::function<void(Driver&)> DriveFile::ReadStep(std::string_view line) {
    DriveWords words(line);
    std::function<void(Driver&)> play;
    std::string name = words.Next("a step");
    if (name == "wait") {
        bool gone = words.Take("gone");
        auto target = DriveTarget::Read(words);
        float seconds = words.Seconds(Driver::Patience);
        // The cast drops what Wait returns, so that both branches have type void.
        play = [=](Driver& driver) { gone ? driver.WaitGone(target, seconds) : void(driver.Wait(target, seconds)); };
    } else if (name == "tap") {
        play = [target = DriveTarget::Read(words)](Driver& driver) { driver.Tap(target); };
    } else if (name == "hold") {
        auto target = DriveTarget::Read(words);
        // The capture is evaluated when the function is made, so the seconds are read here, after
        // the target, and not during play.
        play = [=, seconds = words.Seconds()](Driver& driver) { driver.Hold(target, seconds); };
    } else if (name == "drag") {
        auto target = DriveTarget::Read(words);
        if (words.Take("by")) {
            Vec2 units = words.Point();
            play = [=, seconds = words.Seconds(Driver::DragSeconds)](Driver& driver) {
                driver.DragBy(target, units, seconds);
            };
        } else {
            if (!words.Take("to")) throw FormatError("\"to TARGET\" or \"by X,Y\" is missing");
            auto to = DriveTarget::Read(words);
            play = [=, seconds = words.Seconds(Driver::DragSeconds)](Driver& driver) {
                driver.Drag(target, to, seconds);
            };
        }
    } else if (name == "key") {
        Key key = Driver::KeyNamed(words.Next("a key"));
        play = [=, seconds = words.Seconds(0)](Driver& driver) { driver.Key(key, seconds); };
    } else if (name == "down" || name == "up") {
        play = [key = Driver::KeyNamed(words.Next("a key")), down = name == "down"](Driver& driver) {
            InputFeed::Key(key, down);
            driver.NextFrame();
        };
    } else if (name == "mouse") {
        if (!words.Take("by")) throw FormatError("\"by X,Y\" is missing");
        play = [counts = words.Point()](Driver& driver) {
            InputFeed::MouseMotion(counts);
            driver.NextFrame();
        };
    } else if (name == "wander") {
        play = [seconds = words.Seconds()](Driver& driver) { Wanderer(driver, App::Options().seed).Wander(seconds); };
    } else if (name == "restart") {
        play = [](Driver& driver) { driver.Restart(); };
    } else if (name == "type") {
        play = [text = words.Quoted()](Driver& driver) { driver.Type(text); };
    } else if (name == "advance") {
        play = [seconds = words.Seconds()](Driver& driver) { driver.Advance(seconds); };
    } else if (name == "print") {
        play = [target = DriveTarget::Read(words)](Driver& driver) {
            std::cout << driver.Print(target).View() << std::flush;
        };
    } else if (name == "shot") {
        std::string picture = words.Next("a file");
        std::filesystem::path path(picture);
        // Absolute paths, other endings and `..` parts are refused: `a/b.png` passes, `a/../b.png`
        // does not.
        bool leaves = path.is_absolute() || path.extension() != ".png";
        for (const auto& part : path) leaves |= part == "..";
        if (leaves) throw FormatError("a picture is a .png below --out");
        play = [=](Driver& driver) { driver.Shot(picture); };
    } else if (name == "if") {
        auto target = DriveTarget::Read(words);
        // The rest of the line is read as a step of its own, so its mistakes also show up now. The
        // target is looked at only during play, and the step is passed over if it is not visible.
        auto step = ReadStep(words.Rest());
        if (!step) throw FormatError("\"quit\" takes no condition");
        play = [=](Driver& driver) {
            if (target.IsVisible()) step(driver);
        };
    } else if (name == "expect") {
        if (!words.Take("error")) throw FormatError("\"error\" is missing");
        play = [part = words.Quoted()](Driver& driver) { driver.ExpectError(part); };
    } else if (auto added = AddedSteps().find(name); added != AddedSteps().end()) {
        // An added reader has to take all its words, or the check below refuses the line.
        play = added->second(words);
    } else if (name != "quit") {
        throw FormatError("there is no such step");
    }
    if (!words.IsEmpty()) throw FormatError(fmt::format("\"{}\" is too much", words.Rest()));
    return play;
}

} // namespace engine
