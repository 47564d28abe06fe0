// The test harness: an application without a window, with an empty scene and container and a user folder of its own.
// The caller steps time; nothing sleeps, and the real clock follows the steps.
//
//     engine::Headless app;
//     app.Make("tests/Border");
//     app.Run(2);                       // game seconds, in frames of 1/30
//     app.Tap("Panel/Return");
//     EXPECT_FALSE(app.Visible("LeftBattlefield"));
#pragma once

#include "engine/core/App.h"
#include "engine/core/Object.h"
#include "engine/core/TemporaryFolder.h"

#include <optional>

class Container;

namespace engine {

class Headless {
public:
    explicit Headless(int width = 1280, int height = 720, AppMode mode = AppMode::Headless);
    explicit Headless(AppOptions options); // without a user folder it gets one of its own
    ~Headless();
    Headless(const Headless&) = delete;

    Ref<Object> Make(const String& templateName, const Spawn& spawn = {}); // throws when the template is damaged
    void Frames(int count = 1);
    void Run(float seconds);
    // Runs frames by the real clock, for tests that talk to a server, or in stepped time by that. False when the time
    // is up.
    bool Until(const std::function<bool()>& test, float seconds);

    // Targets and steps are the driver's; these are defined in engine/drive. Each throws what the driver would report.
    void Tap(const String& target);
    void Hold(const String& target, float seconds);
    void Drag(const String& target, const String& to, float seconds = 0.3f); // `to`: a target or "by X,Y"
    void Key(const String& name, float seconds = 0);
    void Type(const String& text);
    void Play(const String& steps); // as in a driver file, one a line
    bool Visible(const String& target);
    String Print(const String& target);

private:
    std::optional<TemporaryFolder> _userFolder; // when it got none
    Ref<Container> _containerBefore;
};

} // namespace engine
