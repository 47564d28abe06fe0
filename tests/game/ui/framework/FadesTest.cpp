#include "engine/core/Time.h"
#include "engine/ui/canvas/Raycaster.h"
#include "game/kit/framework/ScreenFade.h"
#include "tests/game/ui/framework/TestScreens.h"

#include <gtest/gtest.h>

TEST(ScreenFade, TurnsAround) {
    ScreensWorld world;
    engine::Time::Scale = 0;
    ScreenFade::FadeIn(2);
    world.App.Run(0.25f);
    EXPECT_GT(ScreenFade::Alpha(), 0.3f);
    EXPECT_LT(ScreenFade::Alpha(), 0.7f);
    world.App.Run(1);
    EXPECT_EQ(ScreenFade::Alpha(), 1); // stays black
    ScreenFade::FadeOut(10, 0.5f, true);
    EXPECT_EQ(ScreenFade::Alpha(), 0.5f);
    EXPECT_TRUE(world.App.Visible("Fader/Text"));
    world.App.Run(0.2f);
    EXPECT_EQ(ScreenFade::Alpha(), 0);
    EXPECT_FALSE(world.App.Visible("Fader/Text"));
}

TEST(CanvasGroupFader, TurnsAroundWithoutGoingOff) {
    ScreensWorld world;
    auto fader = PopUpBackgroundBuilder::MakePopUpBackground({});
    fader->SetActiveNow(false);
    world.App.Frames(2);
    EXPECT_FALSE(fader->Owner().IsActive());
    fader->SetActive(true);
    world.App.Run(0.5f);
    fader->SetActive(false);
    world.App.Run(0.25f);
    float turned = fader->CurrentAlpha();
    EXPECT_GT(turned, 0);
    fader->SetActive(true);
    EXPECT_EQ(fader->CurrentAlpha(), turned);
    fader->_smoothTime = 0; // at once
    world.App.Frames(2);
    EXPECT_EQ(fader->CurrentAlpha(), 1);
}
