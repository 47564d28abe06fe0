#include "engine/core/Time.h"
#include "game/kit/framework/GenericMessageBoxScreen.h"
#include "game/kit/framework/MessageBoxScreen.h"
#include "game/services/IMessageBoxes.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "tests/game/ui/framework/TestScreens.h"

#include <gtest/gtest.h>

using Keldrath::MessageBoxScreen;

namespace {

TEST(MessageBox, SlidesOutOnceAndRunsOneAction) {
    ScreensWorld world;
    engine::Time::Scale = 0; // over a paused tutorial too
    std::string log;
    auto box = MessageBoxScreen::Show({.ButtonALabel = "Yes",
                                       .ButtonBLabel = "No",
                                       .ButtonAAction = [&] { log += "yes "; },
                                       .ButtonBAction = [&] { log += "no "; },
                                       .TapAnywhereAction = [&] { log += "tap "; }});
    box->OnClose.Subscribe([&] { log += "closed "; });
    box->OnHide.Subscribe([&](MessageBoxScreen&) { log += "hidden "; });
    world.App.Run(0.3f);
    world.App.Tap("MessageBoxScreen/Panel/Buttons/A");
    box->OnPressB();
    box->OnPressClose();
    world.App.Key("Escape");
    world.App.Run(0.5f);
    EXPECT_EQ(log, "yes closed hidden ");
    EXPECT_FALSE(box);
    EXPECT_FALSE(world.Screens->AnyVisibleDialog());
}

TEST(MessageBox, StaysUntilItMayGo) {
    ScreensWorld world;
    int pressed = 0;
    auto box = MessageBoxScreen::Show({.ButtonALabel = "Wait", .ButtonAAction = [&] { pressed++; }, .AutoHide = false});
    world.App.Frames(2);
    box->OnPressA();
    box->OnPressA();
    world.App.Key("Escape"); // without an action for it nothing happens
    world.App.Run(0.5f);
    ASSERT_TRUE(box);
    EXPECT_EQ(pressed, 1);
    box->SetAutoHide(false, 0.5f);
    EXPECT_FALSE(box->IsAutoHide());
    world.App.Run(0.6f);
    box->OnPressA();
    world.App.Run(0.5f);
    EXPECT_FALSE(box);
}

TEST(MessageBox, IsAnsweredByNoKeyWhenEachAnswerCostsSomething) {
    ScreensWorld world;
    for (bool onlyByTap : {false, true, false}) {
        bool isAnswered = false;
        auto box = MessageBoxScreen::Show(
            {.ButtonALabel = "Keep this one", .ButtonAAction = [&] { isAnswered = true; }, .OnlyByTap = onlyByTap});
        world.App.Run(1);
        world.App.Key("Enter");
        if (onlyByTap) world.App.Key("Escape");
        world.App.Run(1);
        EXPECT_EQ(isAnswered, !onlyByTap);
        if (box) box->OnPressClose();
        world.App.Run(1);
    }
}

TEST(MessageBox, TellsWhatIsMissingForAPrice) {
    ScreensWorld world;
    auto money = ContainerHolder::Get().Resolve<MoneyModule>();
    auto price = New<PriceDef>(
        {.CurrencyType = MoneyType::MoneyTypeReal, .CurrencyAmount = money->GetAmount(MoneyType::MoneyTypeReal) + 70});
    auto box = MessageBoxScreen::ShowNotEnoughMoney(*price);
    String shown = world.App.Print("MessageBoxScreen/Panel/Description");
    EXPECT_TRUE(shown.Contains("70")) << shown.View();
    world.App.Key("Escape");
    world.App.Run(0.5f);
    EXPECT_FALSE(box);
}

TEST(GenericMessageBox, IsUsedAgain) {
    ScreensWorld world;
    int first = 0, second = 0;
    auto box =
        GenericMessageBoxScreen::Show({.Caption = "One", .ButtonALabel = "OK", .ButtonAAction = [&] { first++; }});
    box->OnPressA();
    EXPECT_FALSE(box->Owner().IsActive());
    EXPECT_EQ(GenericMessageBoxScreen::ShowError(
                  {.Caption = "Two", .ButtonALabel = "OK", .ButtonAAction = [&] { second++; }}),
              box);
    world.App.Frames();
    world.App.Tap("GenericMessageBoxScreen/Panel/Buttons/A");
    world.App.Tap("GenericMessageBoxScreen/Panel/Buttons/A");
    box->Close(); // it is an error that stays
    EXPECT_TRUE(box->Owner().IsActive());
    EXPECT_EQ(first, 1);
    EXPECT_EQ(second, 2);
}

TEST(ServiceMessageBoxes, ShowAndTakeAway) {
    ScreensWorld world;
    auto boxes = ContainerHolder::Get().Resolve<IMessageBoxes>();
    Ref<Referable> box = boxes->Show({.Caption = "No connection", .AutoHide = false});
    boxes->ShowStatus("Maintenance in 5:00");
    boxes->ShowStatus("Maintenance in 4:59");
    world.App.Frames();
    EXPECT_TRUE(world.App.Visible("GenericMessageBoxScreen/Panel/Caption"));
    EXPECT_TRUE(world.App.Visible("GenericStatusMessage/Line/Text"));
    boxes->Close(box);
    boxes->Close(box);
    boxes->HideStatus();
    world.App.Frames(2);
    EXPECT_FALSE(box);
    EXPECT_FALSE(world.App.Visible("GenericStatusMessage/Line/Text"));
}

TEST(Dialog, OnlyTheTopOneHearsTheBackKey) {
    ScreensWorld world;
    engine::Templates::FromText(R"(<object name="Framed" rect="stretch">
        <TestDialog capture="#Frame/Capture" captureAnim="#Frame/Capture" content="#Frame/Panel"/>
        <use template="framework/Dialog" name="Frame" rect="stretch"/></object>)",
                                "Screens/Framed");
    auto plain = world.Screens->Show<TestDialog>(GuiScreenType::Dialog);
    auto framed = world.Screens->Show<TestDialog>("Framed", GuiScreenType::Dialog);
    int closed = 0;
    framed->OnClose.Subscribe([&] { closed++; });
    world.App.Frames(2);
    world.App.Key("Escape");
    framed->HideAnim();
    EXPECT_TRUE(framed->Closing());
    world.App.Run(0.5f);
    EXPECT_FALSE(framed);
    EXPECT_EQ(closed, 1);
    ASSERT_TRUE(plain);
    world.App.Key("Escape"); // it has nothing to slide
    world.App.Frames(2);
    EXPECT_FALSE(plain);
}

} // namespace
