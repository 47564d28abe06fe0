/*
 * Works the settings screen with taps and drags in a running game, then reads the results from the
 * engine and the game's utilities. The same checks run twice: first on the screen that is still
 * open, then after it was closed, the game restarted and the screen opened again.
 */
#include "engine/core/Scenes.h"
#include "engine/core/Time.h"
#include "engine/render/Screen.h"
#include "game/analytics/GameStatistics.h"
#include "game/battle/controls/ControlsUtilities.h"
#include "game/core/SoundUtilities.h"
#include "game/start/SteppedGame.h"
#include "game/ui/settings/UISettings.h"

#include <gtest/gtest.h>

namespace {

TEST(Settings, ActAtOnceAndAreThereAfterARestart) {
    SteppedGame game;
    int cameraReports = 0;
    struct : Referable {
    } listener;
    Keldrath::GameStatistics::OnEvent.Subscribe(
        &listener, [&](const String& name, const auto&) { cameraReports += name == "ON_CAM_PRESET_CHANGED"; });
    // The language changes midway, but the later taps go by object path and not by label, so they
    // still find their targets.
    game.Play(R"(tap Settings
        tap Graphics/Low
        tap Rows/Limit
        tap Language/Choice
        tap text:"Русский"
        tap Rail/Sound
        drag Music/Slider/Way/Handle by -800,0
        drag Effects/Slider/Way/Handle by 800,0
        tap Rail/Controls
        tap Steering/Slider
        tap Aim/Left
        tap Camera/B
        tap Controls/Collision
        tap Controls/AutoAim
        tap Controls/Sonar
        drag Sensitivity/Slider/Way/Handle by 800,0
        tap Rail/General)");
    // One tap on a camera preset makes one report; opening the page or moving other controls must
    // add none.
    EXPECT_EQ(cameraReports, 1);

    for (const char* when : {"at once", "after a restart"}) {
        SCOPED_TRACE(when);
        EXPECT_EQ(game.App().Print("Rail/General"), "Общие\n");
        // Ends on the sound page, because the values printed next are read there.
        game.Play(
            "wait Graphics/Low/Active\ntap Rail/Controls\nwait Picture/Slider\nwait Camera/B/Active\ntap Rail/Sound");
        // Drags of 800 either way overshoot the sliders, which must stop at 0 and 100.
        EXPECT_EQ(game.App().Print("Music/Value") + game.App().Print("Effects/Value"), "0\n100\n");
        EXPECT_EQ(engine::Quality::Level, 0);
        EXPECT_EQ(engine::Time::TargetRate, 30);
        EXPECT_LE(SoundUtilities::MusicVolume(), 0);
        EXPECT_EQ(SoundUtilities::MasterVolume(), 0.5f);
        EXPECT_EQ(ControlsUtilities::AimButtonPresetId(), AimButtonPresetId::Left);
        EXPECT_EQ(ControlsUtilities::Sensitivity(), 2.5f);
        EXPECT_TRUE(ControlsUtilities::CollisionSettings() && !ControlsUtilities::AutoAim());
        EXPECT_FALSE(ControlsUtilities::SonarSettings());
        engine::Scenes::Find<UISettings>()->OnCloseSettings();
        game.Play("wait screen UiBoatMenuController");
        // Readies the second pass. After that pass these steps run once more with nothing left to
        // check.
        game.Restart();
        game.Play("tap Settings\nadvance 0.5");
    }
}

} // namespace
