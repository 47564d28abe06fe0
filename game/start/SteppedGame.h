// The whole game with its own servers in this process and in stepped time, for tests, benchmarks and sparring. It
// returns from its constructor in the hangar, or for a player without a preset at whatever comes first.
//
//     SteppedGame game({.seed = 3, .as = PresetPlayer::veteran});
//     game.App().Tap("text:\"Fleet\"");
//     game.Play("skip 24");                                   // any step of a driver file
//     ASSERT_TRUE(game.Until([] { return Utilities::IsBattleScene; }, 60));
//     game.Get<MoneyModule>()->GetAmount(…);
//     game.Restart();                                         // the same player, after quitting
#pragma once

#include "base/Container.h"
#include "engine/core/Headless.h"
#include "game/start/PresetPlayer.h"

class Launch;

class SteppedGame {
public:
    struct Options {
        int32_t seed = 1;
        PresetPlayer as = PresetPlayer::trained;
        bool groupB = false;
        bool developer = false;
        String settings; // as --config
        String restore;  // as --restore
        engine::AppMode mode = engine::AppMode::Headless;
        int width = 1280, height = 720;
        std::string sound;            // a file for what one would hear
        std::filesystem::path folder; // of a player who stays; else it is a temporary one
    };
    SteppedGame() : SteppedGame(Options{}) {}
    explicit SteppedGame(Options options);
    ~SteppedGame();

    engine::Headless& App() { return *_app; }
    template <class T> Ref<T> Get() const { return ContainerHolder::Get().Resolve<T>(); }
    void Play(const String& steps) { _app->Play(steps); }
    bool Until(const std::function<bool()>& test, float seconds) { return _app->Until(test, seconds); }
    void Restart(const std::function<void()>& meanwhile = {}); // which runs while the game is off
    Options& NextStart() { return _options; }                  // for `Restart`
    const std::filesystem::path& Folder() const {              // the player's, with "server" in it
        return _options.folder.empty() ? _folder.Path() : _options.folder;
    }
    void StopServers(); // as if their machine had been switched off
    void ResumeServers();

private:
    void Start();
    void Stop();

    Options _options;
    engine::TemporaryFolder _folder;
    std::unique_ptr<Launch> _launch;
    std::unique_ptr<engine::Headless> _app;
};
