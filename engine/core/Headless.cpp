/*
 * Starts a whole application inside a test and steps its frames by hand. The constructor swaps in
 * a fresh container before starting the application, and the destructor undoes both in reverse.
 * Tests advance through Frames, Run or Until, which all end in Frame::Run.
 */
#include "engine/core/Headless.h"

#include "base/Container.h"
#include "engine/core/Frame.h"
#include "engine/core/Time.h"
#include "engine/templates/Templates.h"

#include <chrono>
#include <thread>

namespace engine {

constexpr double HeadlessFrame = 1.0 / 30;

Headless::Headless(int width, int height, AppMode mode) : Headless({.mode = mode, .width = width, .height = height}) {}

Headless::Headless(AppOptions options) : _containerBefore(&ContainerHolder::Get()) {
    ContainerHolder::Set(New<Container>());
    if (options.userFolder.empty()) options.userFolder = _userFolder.emplace().Path();
    options.speed = 0;
    App::Start(options);
}

Headless::~Headless() {
    // The application stops while its own container is still in place; only then does the earlier
    // one return.
    App::Stop();
    ContainerHolder::Set(_containerBefore);
}

Ref<Object> Headless::Make(const String& templateName, const Spawn& spawn) {
    return Templates::Read(templateName)->Copy(spawn);
}

void Headless::Frames(int count) {
    for (int i = 0; i < count; i++) Frame::Run(HeadlessFrame);
}

void Headless::Run(float seconds) {
    // Rounds to the nearest whole frame: 2 seconds give 60 frames, 0.01 seconds give none.
    Frames(static_cast<int>(std::lround(static_cast<double>(seconds) / HeadlessFrame)));
}

bool Headless::Until(const std::function<bool()>& test, float seconds) {
    if (App::Options().stepped) {
        for (float end = Time::Real + seconds; !test(); Frames())
            if (Time::Real > end) return false;
        return true;
    }
    using Clock = std::chrono::steady_clock;
    // With last equal to start, the first frame lasts next to nothing.
    auto start = Clock::now(), last = start;
    while (!test()) {
        auto now = Clock::now();
        if (std::chrono::duration<float>(now - start).count() > seconds) return false;
        Frame::Run(std::chrono::duration<double>(now - last).count());
        last = now;
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    return true;
}

} // namespace engine
