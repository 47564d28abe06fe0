// The steps that tests take with `Headless`: the driver's, in frames of the test's own clock.
#include "engine/core/Headless.h"
#include "engine/drive/Driver.h"
#include "engine/drive/Sight.h"

#include <sstream>

namespace engine {

static Driver DriverOf(Headless& app) {
    return Driver([&app] { app.Frames(); });
}

void Headless::Tap(const String& target) { DriverOf(*this).Tap(DriveTarget::Read(target)); }
void Headless::Hold(const String& target, float seconds) { DriverOf(*this).Hold(DriveTarget::Read(target), seconds); }

void Headless::Drag(const String& target, const String& to, float seconds) {
    DriveWords words(to);
    if (words.Take("by"))
        DriverOf(*this).DragBy(DriveTarget::Read(target), words.Point(), seconds);
    else
        DriverOf(*this).Drag(DriveTarget::Read(target), DriveTarget::Read(to), seconds);
}

void Headless::Key(const String& name, float seconds) { DriverOf(*this).Key(Driver::KeyNamed(name), seconds); }
void Headless::Type(const String& text) { DriverOf(*this).Type(text); }

void Headless::Play(const String& steps) {
    Driver driver = DriverOf(*this);
    std::istringstream lines(steps.Std());
    DriveFile file(lines, "steps");
    for (const DriveFile::Step& step : file.Steps()) try {
            if (step.play) step.play(driver);
        } catch (const Error& error) {
            throw Error(fmt::format("{}: {}", step.text, error.what()));
        }
}

bool Headless::Visible(const String& target) { return DriveTarget::Read(target).IsVisible(); }

String Headless::Print(const String& target) { return DriverOf(*this).Print(DriveTarget::Read(target)); }

} // namespace engine
