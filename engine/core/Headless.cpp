#include "engine/core/Headless.h"

#include "base/Container.h"
#include "engine/core/Frame.h"
#include "engine/core/Time.h"
#include "engine/templates/Templates.h"

#include <chrono>
#include <thread>

namespace engine {

constexpr double HeadlessFrame = 1.0 / 30;

Headless::Headless(int width, int height, AppMode mode) : _containerBefore(&ContainerHolder::Get()) {
    std::string folder = (std::filesystem::temp_directory_path() / "keldrath-test-XXXXXX").string();
    if (!mkdtemp(folder.data())) throw Error(fmt::format("no folder can be made at {}", folder));
    _userFolder = folder;
    ContainerHolder::Set(New<Container>());
    AppOptions options;
    options.mode = mode;
    options.width = width;
    options.height = height;
    options.userFolder = _userFolder;
    options.speed = 0;
    App::Start(options);
}

Headless::~Headless() {
    App::Stop();
    ContainerHolder::Set(_containerBefore);
    std::error_code error;
    std::filesystem::remove_all(_userFolder, error);
}

Ref<Object> Headless::Make(const String& templateName, const Spawn& spawn) {
    return Templates::Read(templateName)->Copy(spawn);
}

void Headless::Frames(int count) {
    for (int i = 0; i < count; i++) Frame::Run(HeadlessFrame);
}

void Headless::Run(float seconds) {
    Frames(static_cast<int>(std::lround(static_cast<double>(seconds) / HeadlessFrame)));
}

bool Headless::Until(const std::function<bool()>& test, float seconds) {
    using Clock = std::chrono::steady_clock;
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
