/*
 * Checks helpers from across the game against fixed answers: number and time formats, firepower
 * from the shipped tables, visibility of effects, settings on disk and player names. Tests that
 * need tables or saved preferences make a GameWorld, those that need just the engine make a
 * Headless, and the pure conversions run with neither.
 */
#include "game/core/Utilities.h"

#include "engine/platform/Files.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "game/core/FormatTime.h"
#include "game/core/GameSettings.h"
#include "game/core/GraphicsController.h"
#include "game/core/PlayerName.h"
#include "game/core/PlayerPrefsExtended.h"
#include "game/core/ProjectileSpeedCurvesHolder.h"
#include "game/core/PseudoSharedLogic.h"
#include "game/core/RuzivevedoAddressables.h"
#include "tests/ExpectError.h"
#include "tests/KeptAside.h"
#include "tests/game/core/GameWorld.h"

#include <gtest/gtest.h>

TEST(UtilitiesTest, WritesNumbersAsPlayersReadThem) {
    // Seconds are cut, not rounded, so 65.9 gives 01:05. Minutes run past 59 without turning into
    // hours: 6000 seconds are 100 minutes.
    EXPECT_EQ(Utilities::ConverToTimer(65.9f), "01:05");
    EXPECT_EQ(Utilities::ConverToTimer(6000), "100:00");
    // Half of 255 is 127.5, which rounds up to 128, or 80 in hex. The alpha is left out.
    EXPECT_EQ(Utilities::ColorToHex({1, 0.5f, 0, 0.2f}), "FF8000");
    EXPECT_TRUE(Utilities::Cense("you bastards"));
    EXPECT_EQ(FormatTime::Format(TimeSpan(25, 0, 0)), "25:00:00");
    EXPECT_EQ(FormatTime::Clock(TimeSpan(5, 0, 9)), "05:00:09");
    // The length of the span picks the pattern, and {0} changes its meaning with it: hours for
    // 3:04:05, but days for 25 hours, which come out as 1d 1h.
    EXPECT_EQ(FormatTime::FormatAuto(TimeSpan(3, 4, 5), "{0}:{1}:{2}", "{0}d {1}h"), "3:04:05");
    EXPECT_EQ(FormatTime::FormatAuto(TimeSpan(25, 4, 5), "{0}:{1}:{2}", "{0}d {1}h"), "1d 1h");
}

TEST(UtilitiesTest, KnowsBoatsWeapons) {
    GameWorld world;
    auto tables = ContainerHolder::Get().Resolve<PseudoSharedLogic>()->Defs;
    Ref<WeaponDef> weapon = tables->GetAllWeaponDefs()[0];
    // An item's power is the damage of the weapon plus that of the projectile it fires. An unknown
    // id counts as 0.
    int power = weapon->Damage() + tables->GetProjectileDef(weapon->ProjectileDefId())->Damage();
    EXPECT_GT(power, 0);
    EXPECT_EQ(Utilities::CalculateShipFirepowerForItem(weapon->Id()), power);
    EXPECT_EQ(Utilities::CalculateShipFirepowerForItem("nothing"), 0);
    // The list holds the weapon and an unknown item. Twice the power means that the offered weapon
    // counts in place of the unknown one, beside the one already fitted.
    EXPECT_EQ(Utilities::CalculateBestFirepowerForItem(List<String>({weapon->Id(), "nothing"}), weapon->Id()),
              2 * power);
    EXPECT_EQ(Utilities::GetPlayerLevel(), 1);
    ASSERT_TRUE(ProjectileSpeedCurvesHolder::GetSpeedCurveById("torpedo"));
    EXPECT_LT(ProjectileSpeedCurvesHolder::GetSpeedCurveById("torpedo")->At(0), 1);
    // Guards the shipped tables: a projectile that names a speed curve missing from the holder
    // fails here and prints its id.
    for (const Ref<ProjectileDef>& projectile : tables->GetAllProjectileDefs())
        if (!projectile->StartSpeedCurveID().IsNullOrEmpty()) {
            EXPECT_TRUE(ProjectileSpeedCurvesHolder::GetSpeedCurveById(projectile->StartSpeedCurveID()))
                << projectile->Id().View();
        }
}

TEST(UtilitiesTest, EffectsWantToBeSeen) {
    engine::Headless app;
    EXPECT_FALSE(Utilities::IsPositionForSpawnEffect({0, 0, 10}, "", true)); // no camera
    auto object = engine::Object::Create("Rig");
    auto camera = object->Add<engine::Camera>();
    Utilities::SetCameraControl({}, camera);
    engine::Quality::Level = 3;
    // The camera looks along positive z from the origin, so the first point is ahead, the second
    // behind, and the third is 50 aside at a depth of 10, far out of view.
    EXPECT_TRUE(Utilities::IsPositionForSpawnEffect({0, 0, 10}, ""));
    EXPECT_FALSE(Utilities::IsPositionForSpawnEffect({0, 0, -10}, ""));
    EXPECT_FALSE(Utilities::IsPositionForSpawnEffect({50, 0, 10}, ""));
    // The same point was accepted at level 3, so here the quality alone turns the effect down.
    engine::Quality::Level = 1;
    EXPECT_FALSE(Utilities::IsPositionForSpawnEffect({0, 0, 10}, ""));
    object->DestroyNow();
    EXPECT_FALSE(Utilities::GetCamera());
}

TEST(GraphicsControllerTest, RemembersTheQuality) {
    engine::Headless app;
    GraphicsController().ApplyGraphicSettings(0);
    EXPECT_FLOAT_EQ(engine::Quality::CameraScale, 0.45f);
    EXPECT_FALSE(engine::Shader::IsKeywordOn("ENABLE_VIEWSPACE_CAUSTICS"));
    EXPECT_EQ(engine::Files::ReadText("settings.data"), "{\"GraphicsLevel\":2,\"QualityLevel\":0}");

    int told = 0;
    GameSetting<int>& level = GameSettings::Settings().GraphicsLevel;
    level.OnSettingApplied.Subscribe([&] { told++; });
    // The level starts at 2, as the file above shows. Applying 2 changes nothing and 7 is refused,
    // so the listener hears of 1 alone.
    for (int value : {2, 7, 1}) level.Apply(value); // the present one, none, another
    EXPECT_EQ(told, 1);
    EXPECT_EQ(level.AppliedValue(), 1);
    GraphicsController().ApplyGraphicSettings(3);
}

TEST(GameSettingsTest, DamagedFilesGiveDefaults) {
    ExpectError("is damaged");
    // An empty file, one cut short, a level out of range and an array where an object is wanted.
    // Each text gets its own app, must give the default 2, and must leave the bad file kept aside.
    for (const char* text : {"", "{", "{\"GraphicsLevel\":9,\"QualityLevel\":0}", "[1]"}) {
        engine::Headless app;
        engine::Files::Write("settings.data", std::string_view(text));
        EXPECT_EQ(GameSettings::Settings().GraphicsLevel.AppliedValue(), 2) << text;
        EXPECT_FALSE(KeptAside(engine::App::UserFolder() / "settings.data").empty()) << text;
    }
}

TEST(PlayerNameTest, IsMadeUpOnceAndBannedForGood) {
    GameWorld world;
    auto player = engine::Object::Create("Name")->Add<PlayerName>();
    EXPECT_TRUE(player->Name().StartsWith("Player"));
    EXPECT_EQ(PlayerPrefsExtended::GetString(PlayerName::PLAYER_NAME_PREFIX), player->Name());
    String nickname;
    // OnNickname is static while the listener writes to a local string, so it has to be
    // unsubscribed before the test ends.
    int listener = PlayerName::OnNickname.Subscribe([&](const String& name) { nickname = name; });
    player->ShowName("admin");
    EXPECT_EQ(nickname, "admin");
    EXPECT_FALSE(BlackList::Check());
    // Showing a name does not ban, but setting it does, whatever its capitals, and a harmless name
    // afterwards does not lift the ban.
    player->SetName("Admin");
    EXPECT_TRUE(BlackList::Check());
    player->SetName("Nemo");
    EXPECT_TRUE(BlackList::Check());
    PlayerName::OnNickname.Unsubscribe(listener);
}

TEST(RuzivevedoAddressablesTest, NamesTheLevelsOfAMask) {
    EXPECT_EQ(RuzivevedoAddressables::LevelOf("ctp05"), Levels::levelCtp05);
    EXPECT_EQ(RuzivevedoAddressables::LevelOf("anything"), Levels::LevelCtp01);
    // 9 is 8 + 1, so the lowest and the fourth bit are set, which name the first and the fourth
    // level.
    EXPECT_EQ(RuzivevedoAddressables::ConvertLoadedLevelFromMask(static_cast<Levels>(9)),
              (std::vector<String>{"LevelCTP01", "levelCTP04"}));
}
