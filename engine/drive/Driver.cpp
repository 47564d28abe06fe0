#include "engine/drive/Driver.h"

#include "base/Log.h"
#include "engine/core/App.h"
#include "engine/core/Scenes.h"
#include "engine/core/Time.h"
#include "engine/drive/Sight.h"
#include "engine/input/InputFeed.h"
#include "engine/render/Screen.h"

#include <iostream>

namespace engine {

constexpr int64_t DriversFinger = 1'000'000;

Ref<Object> Driver::Wait(const DriveTarget& target, float seconds) {
    if (target.IsPoint()) return {};
    String reason;
    for (float start = Time::Real;; _nextFrame()) {
        if (Ref<Object> found = target.Find(reason)) return found;
        if (Time::Real - start >= seconds)
            throw Error(fmt::format("{}: {} after {:g} s", target.Text(), reason, seconds));
    }
}

void Driver::WaitGone(const DriveTarget& target, float seconds) {
    for (float start = Time::Real; target.IsVisible(); _nextFrame())
        if (Time::Real - start >= seconds)
            throw Error(fmt::format("{}: it is still visible after {:g} s", target.Text(), seconds));
}

Vec2 Driver::PressPoint(const DriveTarget& target) {
    if (target.IsPoint()) return target.ScreenPoint();
    std::string reason;
    for (float start = Time::Real;; _nextFrame()) {
        Ref<Object> object = Wait(target, std::max(0.f, Patience - (Time::Real - start)));
        try {
            return Sight::PressPoint(*object);
        } catch (const Error& error) {
            reason = error.what();
        }
        if (Time::Real - start >= Patience) throw Error(fmt::format("{}: {}", target.Text(), reason));
    }
}

void Driver::Hold(const DriveTarget& target, float seconds) { Press(PressPoint(target), seconds); }

void Driver::Press(Vec2 point, float seconds) {
    InputFeed::Touch(DriversFinger, TouchPhase::Began, point);
    _nextFrame();
    if (seconds > 0) Advance(seconds);
    InputFeed::Touch(DriversFinger, TouchPhase::Ended, point);
    _nextFrame();
}

void Driver::Drag(const DriveTarget& target, const DriveTarget& to, float seconds) {
    Vec2 from = PressPoint(target);
    Ref<Object> end = Wait(to);
    Drag(from, end ? Sight::Centre(*end) : to.ScreenPoint(), seconds);
}

void Driver::DragBy(const DriveTarget& target, Vec2 units, float seconds) {
    Vec2 from = PressPoint(target);
    Drag(from, from + DriveTarget::ToScreen(units), seconds);
}

void Driver::Drag(Vec2 from, Vec2 to, float seconds) {
    InputFeed::Touch(DriversFinger, TouchPhase::Began, from);
    _nextFrame();
    for (float passed = 0; passed < seconds;) {
        passed += std::max(Time::RealDelta, 1e-3f);
        InputFeed::Touch(DriversFinger, TouchPhase::Moved, from + (to - from) * std::min(1.f, passed / seconds));
        _nextFrame();
    }
    InputFeed::Touch(DriversFinger, TouchPhase::Moved, to);
    _nextFrame();
    InputFeed::Touch(DriversFinger, TouchPhase::Ended, to);
    _nextFrame();
}

void Driver::Key(engine::Key key, float seconds) {
    InputFeed::Key(key, true);
    _nextFrame();
    if (seconds > 0) Advance(seconds);
    InputFeed::Key(key, false);
    _nextFrame();
}

engine::Key Driver::KeyNamed(std::string_view name) {
    for (const EnumValue& key : EnumNames<engine::Key>())
        if (key.name == name && key.value > 0 && key.value < static_cast<int>(engine::Key::Count))
            return static_cast<engine::Key>(key.value);
    throw FormatError(fmt::format("there is no key \"{}\"", name));
}

void Driver::Type(const String& text) {
    if (!Input::IsTyping()) throw Error("no text field has the focus");
    InputFeed::Text(text);
    _nextFrame();
}

// While game time stands still, real time counts.
void Driver::Advance(float seconds) {
    constexpr float Rounding = 1e-4f;
    for (float passed = 0; passed < seconds - Rounding;) {
        _nextFrame();
        passed += Time::Scale > 0 ? Time::Delta : Time::RealDelta;
    }
}

void Driver::Restart() {
    if (!_restart) throw Error("only a game of its own can be started again");
    _restart();
}

String Driver::Print(const DriveTarget& target) {
    std::string lines;
    Ref<Object> object = Wait(target);
    if (!object) throw Error("a point has no texts");
    for (const String& text : Sight::Texts(*object)) lines += text.Replace("\n", " ").Std() + "\n";
    return lines;
}

void Driver::Shot(const std::string& file) {
    Screen::SkipsDrawing = false;
    _nextFrame(); // a scene that has just come was not drawn yet
    if (App::Draws())
        Save(file);
    else
        std::cerr << "shot " << file << ": skipped, nothing is drawn" << std::endl;
}

void Driver::Save(const std::string& file) {
    std::filesystem::path path = std::filesystem::path(App::Options().out) / file;
    std::filesystem::create_directories(path.parent_path());
    Screen::Capture().WritePng(path.string());
}

void Driver::FailOnLoggedError() {
    if (auto errors = _errors.Take(); !errors.empty()) throw Error("an error was logged: " + errors.front());
}

int Driver::Run(const AppOptions& options, const String& firstScene) {
    std::string at = options.drive;
    int code = 0;
    auto report = [&](const std::exception& error) {
        std::cerr << at << ": " << error.what() << std::endl;
        code = 2;
    };
    std::optional<DriveFile> file;
    try {
        file.emplace(options.drive);
    } catch (const FormatError& error) {
        std::cerr << error.what() << std::endl;
        return 2;
    }

    String scene;
    Driver driver([&driver, &scene] {
        if (App::IsQuitting()) throw Error("the game has ended");
        App::NextFrame();
        driver.FailOnLoggedError();
        // Unwatched, only the pictures matter, and what dialogs blur behind them: now and then a frame, and the first
        // one of a scene, where pop-ups come at once.
        bool isUnwatched = App::Options().stepped && App::Mode() == AppMode::Offscreen;
        bool isNewScene = std::exchange(scene, Scenes::Active().Name()) != Scenes::Active().Name();
        Screen::SkipsDrawing = isUnwatched && !isNewScene && Time::FrameNumber % 20 != 0;
    });
    auto start = [&](const AppOptions& how) {
        App::Start(how);
        Scenes::LoadNow(how.scene.empty() ? firstScene : String(how.scene));
    };
    driver._restart = [&] {
        AppOptions again = options;
        again.userFolder = App::UserFolder();
        App::Stop();
        driver.FailOnLoggedError();
        if (OnRestart) OnRestart();
        start(again);
        App::NextFrame();
    };
    start(options);
    try {
        App::NextFrame(); // its errors count once the first steps could declare them
        for (const DriveFile::Step& step : file->Steps()) {
            at = fmt::format("{}:{}: {}", options.drive, step.line, step.text);
            if (!step.play) break;
            step.play(driver);
        }
    } catch (const Error& error) {
        report(error);
        try {
            if (App::Draws()) Save("failed.png");
        } catch (const std::exception& pictureError) {
            std::cerr << "failed.png: " << pictureError.what() << std::endl;
        }
    }
    App::Stop();
    try {
        if (code == 0) driver.FailOnLoggedError();
    } catch (const Error& error) {
        report(error);
    }
    return code;
}

} // namespace engine
