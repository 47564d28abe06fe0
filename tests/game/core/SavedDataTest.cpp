/*
 * Checks where saved values end up. Writes through PlayerPrefsExtended reach the player's profile
 * after some frames or on quitting, and SavedInProfile reads them back from the state of the
 * shared logic module. The sound test works on the engine's own preferences instead, and the last
 * test shows that a random seed lives in the profile too.
 */
#include "game/core/SavedData.h"
#include "engine/core/Behaviour.h"
#include "engine/core/Scenes.h"
#include "engine/platform/Preferences.h"
#include "engine/sound/Mixer.h"
#include "game/core/PlayerPrefsExtended.h"
#include "game/core/PseudoSharedLogic.h"
#include "game/core/SoundUtilities.h"
#include "sharedlogic/modules/VelkarisStateLogic.h"
#include "tests/game/core/GameWorld.h"

#include <gtest/gtest.h>

namespace {

Ref<S::LegacyUserProfile> SavedInProfile(const GameWorld& world) {
    auto state = world.Player->GetModule<VelkarisStateLogic>()->GetState();
    AfterDeserialize(*state);
    return state;
}

} // namespace

TEST(SavedDataTest, ReachesTheProfileOnceForEachRealChange) {
    GameWorld world;
    PlayerPrefsExtended::SetInt("FIGHTS_COUNT", 3);
    PlayerPrefsExtended::SetString("Player.Name", "Nemo");
    world.App.Frames(2);
    EXPECT_EQ(SavedInProfile(world)->Ints.GetOr("FIGHTS_COUNT", 0), 3);
    EXPECT_EQ(SavedInProfile(world)->Strings.GetOr("Player.Name", ""), "Nemo");
    // The test never writes this key, so the number comes from the saving code itself.
    EXPECT_EQ(SavedInProfile(world)->Ints.GetOr("SAVE_DATA_VERSION", 0), 2);

    // The serial number shows whether a command was sent. Writing the value already there and
    // deleting a missing key must both leave it unchanged.
    int32_t commands = world.Player->CommandSerialNumber();
    PlayerPrefsExtended::SetInt("FIGHTS_COUNT", 3);
    PlayerPrefsExtended::DeleteKey("Missing");
    world.App.Frames(2);
    EXPECT_EQ(world.Player->CommandSerialNumber(), commands);

    PlayerPrefsExtended::DeleteKey("Player.Name");
    // No frame passes between the deletion and the quit, so quitting itself has to carry the
    // pending change into the profile.
    engine::Tell::Quit(); // in the same frame
    EXPECT_FALSE(SavedInProfile(world)->Strings.Has("Player.Name"));
}

TEST(SavedDataTest, NeedsThePlayersState) {
    engine::Headless app;
    EXPECT_THROW(PlayerPrefsExtended::HasKey("x"), Error);
    // The failed lookup must not leave a half-made SavedData object in the scene.
    EXPECT_FALSE(engine::Scenes::FindNamed("SavedData"));
}

TEST(SavedDataTest, KindsDoNotMix) {
    GameWorld world;
    PlayerPrefsExtended::SetInt("two", 2);
    PlayerPrefsExtended::SetBool("off", false);
    PlayerPrefsExtended::SetString("text", "1");
    // A value is read back only as the kind it was written: 2 is no true and "1" is no number, so
    // the getters give their defaults. HasKey looks across kinds and also finds a stored false.
    EXPECT_FALSE(PlayerPrefsExtended::GetBool("two"));
    EXPECT_TRUE(PlayerPrefsExtended::HasKey("off"));
    EXPECT_TRUE(PlayerPrefsExtended::HasKey("text"));
    EXPECT_EQ(PlayerPrefsExtended::GetInt("text"), 0);
    EXPECT_EQ(PlayerPrefsExtended::GetString("two"), "");
}

TEST(SoundUtilitiesTest, KeepsPositionsAsDecibels) {
    engine::Headless app;
    struct {
        float position, decibels, loaded;
    } cases[] = {{0, -80, -80}, {0.25f, -10, 0.25f}, {1, 20, 1}, {0.75f, 10, 0.75f}};
    for (auto [position, decibels, loaded] : cases) {
        SoundUtilities::SetMusicVolume(position);
        EXPECT_FLOAT_EQ(engine::Preferences::Float(SoundUtilities::MOSIC_VOLUME_SETTINGS), decibels);
        EXPECT_FLOAT_EQ(*engine::Mixer::BusVolume("music"), engine::Mixer::FromDecibels(decibels));
        SoundUtilities::LoadSettings();
        EXPECT_FLOAT_EQ(SoundUtilities::MusicVolume(), loaded);
    }
    engine::Preferences::DeleteAll();
    SoundUtilities::LoadSettings();
    EXPECT_FLOAT_EQ(SoundUtilities::MusicVolume(), 0.5f);
}

TEST(SavedDataTest, TheOlderGeneratorKeepsItsSeedThere) {
    GameWorld world;
    Ref<PseudoSharedLogic> shell = New<PseudoSharedLogic>(nullptr);
    // A reference into the profile, so the generator's step from 1 to 58598 shows here without
    // another read, and the float drawn afterwards depends on it.
    int32_t& seed = SavedData::Instance()->LegacyUserProfile()->RandomSeed;
    seed = 1;
    EXPECT_EQ(shell->PseudoContext->RandomModule->RandomInt(100, 200), 125);
    EXPECT_EQ(seed, 58598);
    EXPECT_NEAR(shell->PseudoContext->RandomModule->RandomFloat(2, 4), 3.0907f, 0.001f);
}
