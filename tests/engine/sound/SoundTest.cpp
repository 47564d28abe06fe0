/*
 * Starts sounds by name in a headless app, lets its clock run and asks the returned Playing
 * handles whether they still go on. One test records the output to a file and measures it, and the
 * last ones check the mixer's factors and the refusal of a damaged recording.
 */
#include "engine/sound/Sound.h"
#include "engine/core/Headless.h"
#include "engine/platform/Preferences.h"
#include "engine/sound/AudioListener.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/SoundClip.h"
#include "tests/ExpectError.h"

#include <fstream>
#include <gtest/gtest.h>
#include <unistd.h>

using namespace engine;

TEST(Sound, RunsInRealTimeAndEndsWithItsRecording) {
    Headless app;
    Playing once = Sound::Play("ui_back"), loop = Sound::Play("ambience_reef");
    EXPECT_TRUE(once.IsPlaying());
    EXPECT_EQ(once.Volume(), 1); // whatever its recording is turned down to
    app.Run(3);
    EXPECT_FALSE(once.IsPlaying());
    EXPECT_TRUE(loop.IsPlaying());
    // The fade takes half a second: the loop still counts as playing after 0.3 and has ended after
    // 0.6.
    Sound::FadeOut("ambience_reef", 0.5f);
    app.Run(0.3f);
    EXPECT_TRUE(loop.IsPlaying());
    app.Run(0.3f);
    EXPECT_FALSE(loop.IsPlaying());
    // An unknown name is logged, not thrown, and gives a handle that isn't playing.
    ExpectError("no_such_sound");
    EXPECT_FALSE(Sound::Play("no_such_sound").IsPlaying());
}

TEST(Sound, TheQuietestOfManyGivesWay) {
    Headless app;
    Object::Create("Ears")->Add<AudioListener>();
    Playing far = Sound::PlayAt("shell_hit", {200, 0, 0}), loop = Sound::PlayAt("torpedo_run", {200, 0, 0});
    std::vector<Playing> near;
    // With the two far ones this makes 97, more than may sound at once. No time passes, so a sound
    // can end only by giving way. A far loop keeps its handle alive, a far single sound is
    // dropped.
    for (int i = 0; i < 95; i++) near.push_back(Sound::PlayAt("torpedo_run", {20, 0, 0}));
    EXPECT_FALSE(far.IsPlaying()); // ends by itself anyway
    EXPECT_TRUE(loop.IsPlaying());
    for (const Playing& one : near) EXPECT_TRUE(one.IsPlaying());
    EXPECT_FALSE(Sound::PlayAt("shell_hit", {200, 0, 0}).IsPlaying());
}

// A far engine gives its place on the device to a fight, and hums on after it.
TEST(Sound, ALoopThatGaveWayIsHeardAgain) {
    TemporaryFolder folder;
    const std::string file = folder.Path() / "heard.wav";
    {
        Headless app({.mode = AppMode::Headless, .sound = file, .stepped = true});
        Object::Create("Ears")->Add<AudioListener>();
        Sound::PlayAt("torpedo_run", {150, 0, 0});
        app.Run(1);
        for (int i = 0; i < 40; i++) Sound::PlayAt("shell_hit", {20, 0, 0});
        app.Run(3);
    }
    // The app has ended with the block above, which completes the recording before it is read.
    auto heard = SoundClip::Read(file);
    // The loudest value in half a second. Samples come in pairs, one per channel, hence the factor
    // 2: at 48000 per second, 0.4 begins at index 38400. The loop is alone until 1, the hits
    // follow, and by 3.3 they have died away.
    auto loudest = [&](float from) {
        int most = 0;
        for (size_t i = size_t(from * heard->rate) * 2; i < size_t((from + 0.5f) * heard->rate) * 2; i++)
            most = std::max(most, std::abs(int(heard->samples[i])));
        return most;
    };
    EXPECT_GT(loudest(0.4f), 30);
    EXPECT_GT(loudest(1), 5 * loudest(0.4f)); // the hits
    EXPECT_GT(loudest(3.3f), 30);
}

TEST(Sound, LoopsEndWithTheObjectThatTheyFollow) {
    Headless app;
    auto boat = Object::Create("Boat");
    Playing engine = Sound::PlayOn("submarine_engine_01", boat);
    app.Frames(2);
    EXPECT_TRUE(engine.IsPlaying());
    boat->Destroy();
    app.Frames(2);
    EXPECT_FALSE(engine.IsPlaying());
}

TEST(Mixer, KeepsThePlayersVolumesBesideSnapshots) {
    Headless app;
    int effects = Mixer::BusNumber("effects");
    EXPECT_FALSE(Mixer::BusVolume("effects"));
    Mixer::SetBusVolume("effects", 0.5f);
    Mixer::Snapshot("dialogue").Go(1);
    app.Run(2);
    // The player's 0.5 times the snapshot's 0.4. What is saved stays 0.5, so a snapshot can't
    // creep into the preferences.
    EXPECT_FLOAT_EQ(Mixer::FactorOf(effects), 0.5f * 0.4f);
    EXPECT_EQ(Preferences::Float("Sound.Bus.effects"), 0.5f);
    // By the formula this would be 0.0001; the bottom of the scale is full silence.
    EXPECT_EQ(Mixer::FromDecibels(-80), 0);

    Mixer::Snapshot("hangar").Go(0);
    float before = Mixer::FactorOf(Mixer::BusNumber("music"));
    for (float volume : {2.f, 4.f, 10.f, 100.f}) { // each is louder, and none so loud that the device cuts it
        Mixer::SetBusVolume("music", volume);
        float factor = Mixer::FactorOf(Mixer::BusNumber("music"));
        EXPECT_GT(factor, before);
        EXPECT_LE(factor, Mixer::Loudest);
        before = factor;
    }
}

TEST(SoundClip, DamagedFilesAreRefusedWithTheirName) {
    // The process number keeps test runs at the same time from sharing a file.
    std::filesystem::path file = std::filesystem::temp_directory_path() / fmt::format("keldrath-{}.wav", getpid());
    std::ofstream(file) << "RIFF and then nothing that makes sense";
    try {
        SoundClip::Read(file);
        FAIL() << "it was read";
    } catch (const FormatError& error) {
        EXPECT_NE(std::string(error.what()).find(file.string()), std::string::npos);
    }
    std::filesystem::remove(file);
}
