#include "game/start/SteppedGame.h"

#include "engine/core/Scenes.h"
#include "game/core/Utilities.h"
#include "game/start/Launch.h"

SteppedGame::SteppedGame(Options options) : _options(std::move(options)) { Start(); }
SteppedGame::~SteppedGame() { Stop(); }

void SteppedGame::Restart(const std::function<void()>& meanwhile) {
    Stop();
    if (meanwhile) meanwhile();
    Start();
}

void SteppedGame::StopServers() { _launch->Servers().Stop(); }
void SteppedGame::ResumeServers() { _launch->Servers().Resume(); }

void SteppedGame::Start() {
    constexpr float LongestStart = 30;
    _app = std::make_unique<engine::Headless>(engine::AppOptions{.mode = _options.mode,
                                                                 .width = _options.width,
                                                                 .height = _options.height,
                                                                 .developer = _options.developer,
                                                                 .userFolder = Folder(),
                                                                 .sound = _options.sound,
                                                                 .stepped = true,
                                                                 .seed = _options.seed});
    _launch = std::make_unique<Launch>(LaunchOptions{
        .settings = _options.settings, .as = _options.as, .groupB = _options.groupB, .restore = _options.restore});
    engine::Scenes::LoadNow("initScene");
    _app->Frames();
    auto isThere = [] {
        bool isLoaded = engine::Scenes::Active().Name() != "initScene" && !engine::Scenes::FindNamed("UiEmpty");
        return isLoaded || engine::Scenes::FindNamed("AgreementPopup");
    };
    if (!Until(isThere, LongestStart)) throw Error("the game did not start");
    _app->Frames(2);
}

void SteppedGame::Stop() {
    _app.reset();
    _launch.reset();
}
